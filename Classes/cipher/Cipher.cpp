namespace cipher {}
