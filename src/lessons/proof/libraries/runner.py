"""Runs one program of a lesson, step by step, for console.ts.

The job is the first line of standard input. What a step prints goes to standard
output, followed by a report in JSON between two zero bytes.
"""
import base64
import code
import io
import json
import multiprocessing
import os
import shutil
import signal
import sys
import threading
import traceback
import types
import urllib.request
import warnings
from pathlib import Path

PLOT_INCHES = 3.28  # as wide as a phone's text, at 100 px an inch
PLOT_STYLE = {
    "figure.figsize": (PLOT_INCHES, 2.6),
    "figure.constrained_layout.use": True,
    "font.size": 8.5,
    "axes.titlesize": "medium",
    "figure.titlesize": "medium",
    "lines.linewidth": 1.2,
    "lines.markersize": 4,
}

shown = []
faults = []


class Keyboard(io.StringIO):
    """Shows what is typed, as a console does."""

    def readline(self, size=-1):
        line = super().readline(size)
        print(line, end="")
        return line


class Session(code.InteractiveConsole):
    """The interactive prompt. An error ends it."""

    def showtraceback(self, *_, **__):
        raise

    showsyntaxerror = showtraceback

    def type(self, lines):
        unfinished = False
        for line in lines:
            print("..." if unfinished else ">>>", line)
            unfinished = self.push(line)
        if unfinished:
            self.push("")


def keep_plots():
    import matplotlib.pyplot as plt

    def show(*_, **__):
        for figure in map(plt.figure, plt.get_fignums()):
            width, height = figure.get_size_inches()
            figure.set_size_inches(PLOT_INCHES, PLOT_INCHES * height / width)
            png = io.BytesIO()
            figure.savefig(png, dpi=200)
            shown.append(png.getvalue())
        plt.close("all")

    plt.rcParams.update(PLOT_STYLE)
    plt.show = show


def keep_windows():
    import cv2

    cv2.imshow = lambda _, image: shown.append(cv2.imencode(".png", image)[1].tobytes())
    cv2.waitKey = lambda *_: ord("q")
    cv2.destroyAllWindows = lambda: None


def note_warnings(own_files):
    def note(message, category, filename, *_):
        importing = any("importlib._bootstrap" in frame.filename for frame in traceback.extract_stack())
        # Many libraries give their own line as the place of a FutureWarning, not the caller's.
        own = filename in own_files or (issubclass(category, FutureWarning) and not importing)
        if own:
            faults.append(f"Python warns of it:\n{category.__name__}: {message}")

    warnings.showwarning = note


def download(address):
    """Lays a download beside the program. It is fetched once, and kept with the libraries."""
    kept = Path(sys.prefix, "data", address.rpartition("/")[2])
    if not kept.exists():
        kept.parent.mkdir(exist_ok=True)
        with urllib.request.urlopen(address) as answer:
            kept.write_bytes(answer.read())
    shutil.copyfile(kept, kept.name)


def end_with_parent():
    """Ctrl+C doesn't reach a process group of its own, but standard input closes with the parent."""
    os.read(0, 1)
    os.killpg(0, signal.SIGKILL)


def report(**found):
    pictures = [base64.b64encode(png).decode() for png in shown]
    shown.clear()
    print("", json.dumps({"pictures": pictures, **found}), "", sep="\0", end="", flush=True)


def run(name, steps):
    # The steps stand in one real file: worker processes import it, and tf.function reads it.
    path = Path(name).absolute()
    whole = "".join(step.get("source", "") + "\n" for step in steps)
    path.write_text(whole, encoding="utf-8")
    program = sys.modules["__main__"] = types.ModuleType("__main__")
    program.__file__ = str(path)
    sys.argv, sys.path[0] = [name], os.getcwd()
    # As on Windows and macOS, so that a missing main guard shows everywhere.
    multiprocessing.set_start_method("spawn")

    everything = whole + "".join(line for step in steps for line in step.get("session", []))
    if "matplotlib" in everything:
        keep_plots()
    if "cv2" in everything:
        keep_windows()
    note_warnings({str(path), "<console>"})
    threading.excepthook = lambda error: faults.append(f"a thread ends in an error:\n{error.exc_value!r}")

    lines_before = 0
    for step in steps:
        for address in step["downloads"]:
            download(address)
        for file, content in step["files"].items():
            Path(file).parent.mkdir(parents=True, exist_ok=True)
            Path(file).write_bytes(base64.b64decode(content))
        sys.stdin = Keyboard("".join(line + "\n" for line in step["input"]))
        source = step.get("source", "")
        exec(compile("\n" * lines_before + source, path, "exec"), vars(program))
        Session(vars(program)).type(step.get("session", []))
        lines_before += source.count("\n") + 1
        if faults:
            return report(fault="\n".join(faults))
        report()


job = json.loads(sys.stdin.readline())
if sys.platform != "win32":
    threading.Thread(target=end_with_parent, daemon=True).start()
try:
    run(job["name"], job["steps"])
except ModuleNotFoundError as error:
    report(missing=error.name)
except BaseException:
    report(fault="it ends in an error:\n" + traceback.format_exc())
