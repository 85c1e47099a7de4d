; The instruments. After start and length, a line of a score has the values that stand over its instrument.
sr = 44100
ksmps = 16
nchnls = 1
0dbfs = 1

; pitch, level, brightness (1 a soft bell, 4 a tin)
instr bell
  kring expseg p5, p3, p5 * 0.001
  a1 foscil kring, p4, 1, 3.53, p6 * kring / p5
  a2 poscil kring * 0.4, p4 * 2.76
  out linen(a1 + a2, 0.001, p3, 0.02)
endin

; pitch, level: a wooden bar, soft and short
instr wood
  kring expseg p5, p3, p5 * 0.001
  a1 poscil kring, p4
  a2 poscil kring * kring * 0.5 / p5, p4 * 3.93
  out linen(a1 + a2, 0.002, p3, 0.01)
endin

; pitch, level: a plucked string
instr string
  a1 pluck p5, p4, p4, 0, 1
  out linen(tone(a1, 5000), 0.001, p3, 0.08)
endin

; pitch, level: brass, as in a fanfare
instr horn
  kbreath linseg 0, 0.03, 1, p3 - 0.11, 0.7, 0.08, 0
  kvibrato poscil 0.004, 5.5
  a1 vco2 p5, p4 * (1 + kvibrato)
  a2 vco2 p5 * 0.6, p4 * 1.004
  out moogladder(a1 + a2, p4 * (1.5 + 4 * kbreath), 0.1) * kbreath
endin

; pitch at start and end, level: a drop, or a cork
instr bubble
  kpitch expseg p4, p3, p5
  kdrop linseg 0, 0.005, p6, p3 - 0.01, 0
  out poscil(kdrop, kpitch)
endin

; level, low edge of the hiss, crackles a second
instr fry
  afat linseg 0, 0.03, 1, p3 - 0.3, 0.6, 0.27, 0
  anoise rand 1
  ahiss butterbp anoise, p5 * 1.6, p5
  adust dust2 0.9, p6
  acrackle butterbp adust, p5, p5 * 0.5
  out afat * p4 * (ahiss * 0.3 + acrackle * 3)
endin

; pitch, level: a knife on a board
instr chop
  ahit expseg 1, 0.04, 0.15, p3 - 0.04, 0.001
  anoise rand 1
  aedge butterbp anoise, p4, p4 * 0.4
  aboard poscil 0.5 * ahit, p4 * 0.45
  out ahit * (aedge * 1.4 + aboard) * p5
endin

; pitch at start and end, level: a breath of air, cloth or paper
instr whoosh
  kpitch expseg p4, p3, p5
  kair linseg 0, p3 * 0.4, 1, p3 * 0.6, 0
  anoise rand 1
  out butterbp(anoise, kpitch, kpitch * 0.5) * kair * kair * p6 * 2
endin

; pitch, level: something soft falls on the table
instr thud
  kpitch expseg p4 * 1.8, 0.03, p4, p3 - 0.03, p4 * 0.8
  khit expseg p5, p3, p5 * 0.001
  anoise rand khit * khit * 0.3
  out linen(poscil(khit, kpitch) + tone(anoise, 1200), 0.002, p3, 0.01)
endin

; turns a second at start, middle and end, level, roughness (0 hums, 1 rattles), pitch of the body
instr motor
  kturns expseg p4, p3 * 0.45, p5, p3 * 0.55, p6
  kway linseg 0, p3 * 0.2, 1, p3 * 0.4, 0.9, p3 * 0.4, 0
  a1 vco2 0.5, kturns
  a2 vco2 0.3, kturns * 2.01
  anoise rand 1
  apuff = anoise * (0.5 + 0.5 * a1) * p8 * 0.6
  abody butterbp a1 + a2 + apuff, p9, p9 * 0.8
  out (abody * 1.5 + tone(a1 + apuff, p9 * 2) * 0.5) * kway * p7
endin

; Vowels: first to fourth formant, and their levels in dB. A table's number is that of its letter.
gisine ftgen 1, 0, 16384, 10, 1
girise ftgen 2, 0, 1024, 19, 0.5, 0.5, 270, 0.5
gia ftgen strchar("a"), 0, 8, -2, 800, 1150, 2900, 3900, 0, -6, -22, -26
gie ftgen strchar("e"), 0, 8, -2, 480, 1900, 2800, 3700, 0, -10, -18, -24
gii ftgen strchar("i"), 0, 8, -2, 300, 2300, 3000, 3700, 0, -14, -20, -24
gio ftgen strchar("o"), 0, 8, -2, 450, 800, 2830, 3800, 0, -9, -24, -30
giu ftgen strchar("u"), 0, 8, -2, 325, 700, 2700, 3800, 0, -14, -34, -40
gim ftgen strchar("m"), 0, 8, -2, 260, 1000, 2300, 3300, 0, -28, -34, -44

; level, pitch at start, middle and end, first and last vowel, smallness of the head (1 a man, 1.15 a woman)
instr syllable
  Sfirst = p8
  Slast = p9
  ifirst strchar Sfirst
  ilast strchar Slast
  kglide linseg 0, p3 * 0.55, 1, p3 * 0.45, 1
  kpitch expseg p5, p3 * 0.45, p6, p3 * 0.55, p7
  kvibrato poscil 0.012, 5.6
  kpitch = kpitch * (1 + kvibrato)
  kbreath linseg 0, 0.03, 1, p3 * 0.5, 0.9, p3 * 0.5 - 0.03, 0
#define FORMANT(N) #
  kF$N = (table:k(kglide * 0 + $N, ifirst) * (1 - kglide) + table:k(kglide * 0 + $N, ilast) * kglide) * p10
  kL$N = ampdb(table:k(kglide * 0 + $N + 4, ifirst) * (1 - kglide) + table:k(kglide * 0 + $N + 4, ilast) * kglide)
  a$N fof kL$N, kpitch, kF$N, 0, 60 + $N * 30, 0.003, 0.02, 0.007, 40, 1, 2, p3
#
  $FORMANT(0)
  $FORMANT(1)
  $FORMANT(2)
  $FORMANT(3)
  anoise rand 0.01
  out (a0 + a1 + a2 + a3 + anoise) * kbreath * p4
endin
