"""What the build makes of texts, like pictures of drawings. Only what changed is made again."""

import hashlib
import json
import os
from concurrent.futures import ThreadPoolExecutor


class Wrong(Exception):
    """A fault in a text, told to the person who wrote it."""


def fingerprint(paths):
    state = [(str(path), stat.st_mtime_ns, stat.st_size) for path in paths for stat in [path.stat()]]
    return hashlib.sha256(repr(state).encode()).hexdigest()


def write(path, content):
    """Whole or not at all, so that a running game never reads half a file."""
    path.parent.mkdir(parents=True, exist_ok=True)
    unfinished = path.with_name(path.name + ".new")
    unfinished.write_bytes(content)
    unfinished.replace(path)


def read_mark(path):
    """What the last build knew: the state of the shared files, and for each unit its own state and its files' digests."""
    try:
        return json.loads(path.read_text())
    except (OSError, ValueError):
        return {"common": "", "units": {}}


def build(folder, out, mark, shared, units, prepare, finish):
    """Makes files in `out` of the texts in `folder`; returns what was wrong, how many were made and how many there are.

    `shared` are the files that every unit may use, `units` has the files of each. When any has changed, `prepare()`
    reads the shared ones and gives the function that says what a unit turns into, file name to recipe.
    `finish(path, recipe)` makes the file, which takes long and so only happens to new recipes.
    """
    before, now, wrong = read_mark(out / mark), {}, []
    common = fingerprint(shared)
    recipes_of, owners, made = None, {}, {}

    with ThreadPoolExecutor(os.cpu_count()) as pool:
        for unit, files in units.items():
            name = str(unit.relative_to(folder))
            old = before["units"].get(name, {"state": "", "files": {}})
            state = fingerprint(files)
            if common == before["common"] and state == old["state"] and all((out / file).exists() for file in old["files"]):
                now[name] = old
            else:
                recipes_of = recipes_of or prepare()
                try:
                    recipes = recipes_of(unit)
                except (Wrong, OSError) as error:
                    wrong.append(str(error))
                    now[name] = {"state": "", "files": old["files"]}
                    continue
                now[name] = {"state": state, "files": {}}
                for file, recipe in recipes.items():
                    digest = hashlib.sha256(recipe).hexdigest()
                    now[name]["files"][file] = digest
                    if old["files"].get(file) != digest or not (out / file).exists():
                        made[file] = pool.submit(finish, out / file, recipe)
            for file in now[name]["files"]:
                if owners.setdefault(file, name) != name:
                    wrong.append(f"{unit}: {folder / owners[file]} makes {file} too")
                    now[name]["state"] = ""

    for file, result in made.items():
        if result.exception():
            unit = now[owners[file]]
            unit["state"] = unit["files"][file] = ""
            wrong.append(f"{folder / owners[file]}: {result.exception()}")

    kept = {file for unit in now.values() for file in unit["files"]}
    for file in {file for unit in before["units"].values() for file in unit["files"]} - kept:
        (out / file).unlink(missing_ok=True)
    if now != before["units"] or common != before["common"]:
        write(out / mark, json.dumps({"common": common, "units": now}).encode())
    return wrong, len(made), len(kept)
