#include "server/Features.h"

namespace server {

const Feature features::pets = {
    .values = "petId petTime",
    .states = {{15, "petInfo"}},
};

}  // namespace server
