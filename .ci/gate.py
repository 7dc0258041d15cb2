"""Runs the gate's jobs side by side, as many as cores and memory allow. Each has a log in artifacts/logs, and a limit of processor time, so that a slow or
busy machine fails nothing. One that does no work at all for some minutes hangs, and is ended, too.

    gate.py [quick] [WORD ...]    with words, only the jobs whose names hold one of them, the side quests among them
"""
import os
import shutil
import signal
import subprocess
import sys
import tempfile
import threading
import time
import xml.etree.ElementTree as xml
from dataclasses import dataclass
from pathlib import Path

LOGS = Path("artifacts/logs")
BINARIES = "bin/Release/net10.0"
PROGRAM = ["dotnet", f"src/Desktop/{BINARIES}/Halyard.dll"]
STAGE = [*PROGRAM, "--offscreen", "--dev", "--draft"]

# What the program prints when one of several scripts has played to its end.
END_OF_SCRIPT = "The script has ended.\n"

# Scripts lie in a folder named after the mode that they begin in. These modes load the whole city, or lead there.
CITY_MODES = {"City", "GlobalGame", "Menu", "Tutorial"}
CITY_TRAIT = "Needs=City"
CITY_TESTS_AT_ONCE = 4

# Each test makes a new world and its garbage. With more room for what dies young it is collected less often, which spares a tenth of the processor time.
TEST_RUNNER = ["env", f"DOTNET_GCgen0size={2**28:#x}", "dotnet"]

# What is compiled ahead is fast enough for most methods. Only those that are called so often are compiled once more, rather than after thirty calls.
BUSY_CALLS = f"{2**11:x}"

# Gigabytes that a script in the city, one elsewhere, and a run of tests may need at their peak.
CITY, YARD, TESTS, CITY_TESTS = 2.3, 1.2, 2.4, 5

# Seconds between two looks at what a job has done, and seconds without a second of work after which it hangs.
LOOK, PATIENCE = 5, 300


def processor_of(group):
    """Seconds of processor time that a group of processes has used, those that have ended included."""
    ticks = 0
    for process in Path("/proc").glob("[0-9]*/stat"):
        try:
            # The name, which may hold anything, stands in brackets before these.
            fields = process.read_text(errors="replace").rpartition(")")[2].split()
        except OSError:
            continue
        ticks += sum(map(int, fields[11:15])) if int(fields[2]) == group else 0
    return ticks / os.sysconf("SC_CLK_TCK")


@dataclass
class Job:
    name: str
    command: list
    cores: int = 1
    gigabytes: float = 0.3
    minutes: int = 10
    is_test_run: bool = False

    def file(self, extension):
        return LOGS / (self.name.replace("/", "-").replace(" ", "-") + extension)

    def start(self):
        results = ["-result-xml", self.file(".xml")] if self.is_test_run else []
        with open(self.file(".log"), "w") as log:
            # A group of its own, so that the time limit ends its children too.
            self.process = subprocess.Popen(self.command + results, stdin=subprocess.DEVNULL, stdout=log, stderr=log, start_new_session=True)
        self.begin()

    def begin(self):
        self.began, self.stopped_for = time.monotonic(), None
        self.looked_at, self.worked_at, self.work = self.began, self.began, 0

    def stop(self):
        os.killpg(self.process.pid, signal.SIGKILL)

    def has_ended(self):
        self.seconds = time.monotonic() - self.began
        if self.take_result():
            return True
        if not self.stopped_for and time.monotonic() > self.looked_at + LOOK:
            self.look()
        return False

    def take_result(self):
        """Notes how the job went and what it took; false while it still runs."""
        pid, status, usage = os.wait4(self.process.pid, os.WNOHANG)
        if pid:
            self.process.returncode = os.waitstatus_to_exitcode(status)
            self.is_sound = self.process.returncode == 0
            self.processor, self.peak = usage.ru_utime + usage.ru_stime, usage.ru_maxrss / 2**20
        return pid != 0

    def processor_so_far(self):
        return processor_of(self.process.pid)

    def look(self):
        self.looked_at, work = time.monotonic(), self.processor_so_far()
        if work > self.work + 1:
            self.worked_at, self.work = self.looked_at, work
        if work > self.minutes * 60:
            self.stopped_for = f"stopped after {self.minutes} minutes of processor time"
        elif self.looked_at > self.worked_at + PATIENCE:
            self.stopped_for = f"stopped, since it did nothing for {PATIENCE} seconds"
        if self.stopped_for:
            self.stop()

    def count(self):
        """Passed and failed. A run that broke off or found no test has failed, whatever it wrote."""
        if not self.is_test_run:
            return int(self.is_sound), int(not self.is_sound)
        try:
            results = [test.get("result") for test in xml.parse(self.file(".xml")).iter("test")]
        except (OSError, xml.ParseError):
            results = []
        return results.count("Pass"), max(results.count("Fail"), int(not self.is_sound or not results))

    def tell(self):
        passed, failed = self.count()
        verdict = self.stopped_for or f"{passed} right, {failed} wrong"
        print(f"{'FAIL' if failed else 'ok  '} {self.name:<36} {self.seconds:4.0f} s, processor {self.processor:4.0f} s, {self.peak:3.1f} GB   {verdict}", flush=True)


@dataclass
class Script(Job):
    """
    A play script; its command is only what the program does not know yet. A program plays one after another, each in a new game, so that only the first
    pays for the start and for compiling. A script that fails ends its program.
    """

    # Programs that wait for their next script, each with the gigabytes that it may hold.
    idle = []

    def start(self):
        if Script.idle:
            self.process, held = Script.idle.pop()
            self.gigabytes = max(self.gigabytes, held)
        else:
            # Tests go first where the processor is short: some of them wait for servers and workers, and a script never looks at a clock.
            self.process = subprocess.Popen(["nice", *STAGE, "--play", "-"], stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=subprocess.STDOUT,
                                            text=True, errors="replace", start_new_session=True)
        self.is_sound, self.processor_before = False, processor_of(self.process.pid)
        self.begin()
        self.listener = threading.Thread(target=self.play, daemon=True)
        self.listener.start()

    def play(self):
        with open(self.file(".log"), "w") as log:
            try:
                print(*self.command, sep="\t", file=self.process.stdin, flush=True)
            except OSError as error:
                print("The program takes no script:", error, file=log)
            for line in self.process.stdout:
                if line == END_OF_SCRIPT:
                    self.is_sound = True
                    break
                log.write(line)

    def take_result(self):
        if self.listener.is_alive():
            return False
        self.processor, self.peak = self.processor_so_far(), self.take_peak()
        if self.is_sound:
            Script.idle.append((self.process, self.gigabytes))
        else:
            self.process.wait()
        return True

    def processor_so_far(self):
        return processor_of(self.process.pid) - self.processor_before

    def take_peak(self):
        """Gigabytes that the program has needed at most since it was asked last. Of one that has ended, nobody knows."""
        status = Path(f"/proc/{self.process.pid}/status").read_text()
        Path(f"/proc/{self.process.pid}/clear_refs").write_text("5")
        return next((int(line.split()[1]) for line in status.splitlines() if line.startswith("VmHWM")), 0) / 2**20

    @staticmethod
    def end_idle():
        while Script.idle:
            process, _ = Script.idle.pop()
            process.stdin.close()
            process.wait()


def test_jobs(is_quick):
    for project in sorted(Path("tests").glob("*.Tests")):
        runner = [*TEST_RUNNER, f"{project}/{BINARIES}/Halyard.{project.name}.dll", "-noColor", "-longRunning", "300"]
        # Every test of the game has a world of its own, so none waits for the others of its class. Elsewhere some share a window.
        is_game = project.name == "Game.Tests"
        command = runner + ["-trait-", CITY_TRAIT, "-parallelMode", "all" if is_game else "collections"]
        yield Job(project.name, command, cores=2, gigabytes=TESTS, minutes=30 if is_game else 15, is_test_run=True)
        if not is_quick and any("[NeedsCity" in source.read_text(encoding="utf-8") for source in project.rglob("*.cs")):
            command = runner + ["-trait", CITY_TRAIT, "-parallelMode", "all", "-maxThreads", str(CITY_TESTS_AT_ONCE)]
            yield Job(f"{project.name} in the city", command, CITY_TESTS_AT_ONCE, CITY_TESTS, minutes=30, is_test_run=True)


def scripts(with_side_quests):
    """Mode, name and file of every play script."""
    for script in sorted(Path("tests/Play").glob("*/*.play")):
        yield script.parent.name, f"{script.parent.name}/{script.name}", script
    for script in sorted(Path("tests/Story").glob("*.play")) + sorted(Path("tests/Story/Side").glob("*.play") if with_side_quests else []):
        yield "GlobalGame", f"story/{script.name}", script


def script_jobs(is_quick, with_side_quests, saves):
    for mode, name, script in scripts(with_side_quests):
        if is_quick and mode in CITY_MODES:
            continue
        options, gigabytes = ["--mode", mode, "--save", f"{saves}/{mode}-{script.stem}", "--play", script], CITY if mode in CITY_MODES else YARD
        if script.stem.endswith("-twice"):
            yield Job(name, ["nice", sys.executable, ".ci/twice.py", *STAGE, *options], gigabytes=gigabytes)
        else:
            yield Script(name, options, gigabytes=gigabytes)


def free_gigabytes():
    with open("/proc/meminfo") as info:
        return next(int(line.split()[1]) for line in info if line.startswith("MemAvailable")) / 2**20


def run(jobs):
    """Those that may take longest first, then the biggest, since they take longer too; whatever fits beside the running ones starts."""
    waiting, running = sorted(jobs, key=lambda job: (-job.minutes, -job.gigabytes)), []
    # Hardly a job keeps all its cores busy all the time.
    cores, gigabytes = 1.5 * len(os.sched_getaffinity(0)), 0.9 * free_gigabytes()
    try:
        while waiting or running:
            for job in list(waiting):
                all_of = running + [job]
                held = sum(each.gigabytes for each in all_of) + sum(held for _, held in Script.idle)
                # An idle program has its memory already.
                has_room = held <= gigabytes or isinstance(job, Script) and Script.idle
                if not running or (has_room and sum(each.cores for each in all_of) <= cores):
                    job.start()
                    waiting.remove(job)
                    running.append(job)
            if not any(isinstance(job, Script) for job in waiting):
                Script.end_idle()
            time.sleep(0.1)
            for job in [job for job in running if job.has_ended()]:
                running.remove(job)
                job.tell()
    finally:
        for job in running:
            job.stop()
        Script.end_idle()


def finish(jobs, began):
    for job in jobs:
        if job.count()[1]:
            print(f"\n== {job.name}: the end of {job.file('.log')}")
            print(*job.file(".log").read_text(errors="replace").splitlines()[-80 if job.is_test_run else -25:], sep="\n")
    passed, failed = (sum(job.count()[side] for job in jobs) for side in (0, 1))
    processor = sum(job.processor for job in jobs)
    print(f"\n{time.monotonic() - began:.0f} s, processor {processor:.0f} s\n{passed} passed, {failed} failed")
    sys.exit(1 if failed else 0)


def main(words):
    signal.signal(signal.SIGTERM, lambda *_: sys.exit(1))
    began, is_quick, wanted = time.monotonic(), "quick" in words, [word for word in words if word != "quick"]
    shutil.rmtree(LOGS, ignore_errors=True)
    LOGS.mkdir(parents=True)
    with tempfile.TemporaryDirectory() as saves:
        killed = [sys.executable, ".ci/killed.py", "5", *STAGE, "--size", "320x180", "--mode", "QuestYard"]
        jobs = [*test_jobs(is_quick), Job("killed", killed, gigabytes=YARD), *script_jobs(is_quick, bool(wanted), saves),
                Job("content", PROGRAM + ["--check"]), Job("balance", [sys.executable, "balance/balance.py"])]
        jobs = [job for job in jobs if not wanted or any(word in job.name for word in wanted)]
        if not jobs:
            sys.exit(f"No job is named like {' or '.join(wanted)}.")
        build = Job("build", ["dotnet", "build", "Halyard.slnx", "-c", "Release", "-nodeReuse:false", "-p:UseSharedCompilation=false", "-v", "quiet", "-warnaserror"])
        ahead = Job("ahead", [sys.executable, ".ci/ahead.py", f"src/Desktop/{BINARIES}", *Path("tests").glob(f"*.Tests/{BINARIES}")])
        for preparation in build, ahead:
            run([preparation])
            if preparation.count()[1]:
                finish([preparation], began)
        os.environ["DOTNET_TC_CallCountThreshold"] = BUSY_CALLS
        run(jobs)
    finish(jobs, began)


main(sys.argv[1:])
