"""What the build makes of texts, like pictures of drawings. Only what changed is made again."""

import contextlib
import errno
import hashlib
import json
import os
import signal
import sys
import time
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path


class Wrong(Exception):
    """A fault in a text, told to the person who wrote it."""


class Progress:
    """Tells tools/build how far this is, if it asks: on the descriptor in PROGRESS, as lines '> pictures 12/34'."""

    def __init__(self, things, of):
        self.things, self.of, self.done, self.told = things, of, 0, 0
        self.line = int(os.environ.get("PROGRESS", -1))

    def step(self, _):
        self.done += 1
        if self.line >= 0 and time.monotonic() - self.told > 0.1:
            self.told = time.monotonic()
            os.write(self.line, f"> {self.things} {self.done}/{len(self.of)}\n".encode())


def fingerprint(paths):
    state = [(str(path), stat.st_mtime_ns, stat.st_size) for path in paths for stat in [path.stat()]]
    return hashlib.sha256(repr(state).encode()).hexdigest()


@contextlib.contextmanager
def whole(path):
    """Where to write the file, so that it is there whole or not at all: a running game never reads half of it."""
    path.parent.mkdir(parents=True, exist_ok=True)
    unfinished = path.with_name(path.name + ".new")
    yield unfinished
    unfinished.replace(path)


def write(path, content):
    with whole(path) as unfinished:
        unfinished.write_bytes(content)


def read_mark(path):
    """What the last build knew: the state of the shared files, and for each unit its own state and its files' digests."""
    try:
        return json.loads(path.read_text())
    except (OSError, ValueError):
        return {"common": "", "units": {}}


def stamp(path, folder, out, texts, made):
    """Says that all is made: ninja calls the tool again when a text changes, or one comes or goes, or what was made."""
    folders = {file.parent for file in made} | {out}
    inputs = [*texts, *(inner for inner in folder.rglob("*") if inner.is_dir()), folder, *folders]
    path.touch()  # so that the last line changes no folder
    escaped = [str(file).replace(" ", "\\ ") for file in (path, *inputs)]
    path.with_suffix(".d").write_text(f"{escaped[0]}: {' '.join(escaped[1:])}\n")
    path.touch()


def build(folder, out, things, shared, units, prepare, finish):
    """Makes files in `out` of the texts in `folder`; returns what was wrong, how many were made and how many there are.

    `things` is what the files are called together. `shared` are the texts that every unit may use, `units` has the
    texts of each. When any has changed, `prepare()` reads the shared ones and gives the function that says what a unit
    turns into, file name to recipe. `finish(path, recipe)` makes the file, which takes long and so only happens to new
    recipes. What is made when somebody interrupts it stays made.
    """
    mark = out / f".{things}.json"
    before, wrong = read_mark(mark), []
    common = fingerprint(shared)
    names = {unit: str(unit.relative_to(folder)) for unit in units}
    now = {name: {"state": "", "files": before["units"].get(name, {"files": {}})["files"]} for name in names.values()}
    recipes_of, owners, made = None, {}, {}
    progress, pool = Progress(things, made), ThreadPoolExecutor(os.cpu_count())
    ends = signal.SIGINT, signal.SIGTERM, signal.SIGHUP
    for end in ends:
        signal.signal(end, signal.default_int_handler)

    try:
        for unit, files in units.items():
            name = names[unit]
            old = before["units"].get(name, now[name])
            state = fingerprint(files)
            if common == before["common"] and state == old["state"] and all((out / file).exists() for file in old["files"]):
                now[name] = old
            else:
                recipes_of = recipes_of or prepare()
                try:
                    recipes = recipes_of(unit)
                except (Wrong, OSError) as error:
                    wrong.append(str(error))
                    continue
                now[name] = {"state": state, "files": dict.fromkeys(recipes, "")}
                for file, recipe in recipes.items():
                    digest = hashlib.sha256(recipe).hexdigest()
                    if old["files"].get(file) == digest and (out / file).exists():
                        now[name]["files"][file] = digest
                    else:
                        made[file] = name, digest, pool.submit(finish, out / file, recipe)
                        made[file][-1].add_done_callback(progress.step)
            for file in now[name]["files"]:
                if owners.setdefault(file, name) != name:
                    wrong.append(f"{unit}: {folder / owners[file]} makes {file} too")
                    now[name]["state"] = ""
        pool.shutdown()
    finally:
        for end in ends:  # a second one would leave no note of all that was made
            signal.signal(end, signal.SIG_IGN)
        pool.shutdown(cancel_futures=True)
        for file, (name, digest, result) in made.items():
            if result.cancelled():
                continue
            if result.exception():
                wrong.append(explain(result.exception(), folder / name))
            else:
                now[name]["files"][file] = digest
        for unit in now.values():
            if "" in unit["files"].values():
                unit["state"] = ""
        kept = {file for unit in now.values() for file in unit["files"]}
        for file in {file for unit in before["units"].values() for file in unit["files"]} - kept:
            (out / file).unlink(missing_ok=True)
        if now != before["units"] or common != before["common"]:
            write(mark, json.dumps({"common": common, "units": now}).encode())
        if not wrong and not any(unit["state"] == "" for unit in now.values()):
            texts = [*shared, *(file for files in units.values() for file in files)]
            stamp(out / f".{things}.made", folder, out, texts, [out / file for file in kept])
    return wrong, len(made), len(kept)


def explain(error, place):
    return "the disk is full" if getattr(error, "errno", 0) == errno.ENOSPC else f"{place}: {error}"


def main(usage, tool):
    """Runs a tool's own `build(texts, output)`, which says what was wrong."""
    if len(sys.argv) != 3:
        sys.exit(usage)
    try:
        wrong = tool(*map(Path, sys.argv[1:]))
    except Wrong as error:
        wrong = [str(error)]
    except OSError as error:
        wrong = [explain(error, sys.argv[2])]
    except KeyboardInterrupt:
        sys.exit(130)
    for line in dict.fromkeys(wrong):
        print(line, file=sys.stderr)
    sys.exit(1 if wrong else 0)
