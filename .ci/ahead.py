"""
Compiles what was built ahead of its runs, as in a published game: else every program of the gate would compile the same thirty thousand methods, which
takes longer than most scripts. The next build puts the plain libraries back. Where the compiler can't be had, they stay as they are, only slower.
"""
import json
import os
import shutil
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

OURS = "Halyard*.dll"
LIBRARIES = ["Jitter2", "NetTopologySuite", "SharpGLTF.Core", "Silk.NET.Core", "Silk.NET.OpenGL", "SkiaSharp", "xunit.v3.assert", "xunit.v3.common", "xunit.v3.core"]


def find_compiler():
    """The compiler's path; it is downloaded at the first time. None without a network."""
    asked = ["dotnet", "msbuild", ".ci/ahead.csproj", "-restore", "-t:ResolveFrameworkReferences;ResolveReadyToRunCompilers", "-getItem:Crossgen2Tool"]
    answer = subprocess.run(asked, stdout=subprocess.PIPE, text=True)
    if answer.returncode:
        print(answer.stdout)
        return None
    return json.loads(answer.stdout)["Items"]["Crossgen2Tool"][0]["Identity"]


def find_runtime():
    """The folder of the runtime's own libraries."""
    runtimes = subprocess.run(["dotnet", "--list-runtimes"], stdout=subprocess.PIPE, text=True, check=True).stdout.splitlines()
    name, version, folder = [line for line in runtimes if line.startswith("Microsoft.NETCore.App 10.")][-1].split(" ", 2)
    return Path(folder.strip("[]"), version)


def main(*folders):
    # By name, all places of a library: what the programs share lies in the folder of each.
    places = {}
    for folder in map(Path, folders):
        for library in [*folder.glob(OURS), *(folder / f"{name}.dll" for name in LIBRARIES)]:
            if library.exists():
                places.setdefault(library.name, []).append(library)
    compiler, runtime = find_compiler(), find_runtime()
    if not compiler:
        return
    vectors = ["--instruction-set:x86-64-v3"] if os.uname().machine == "x86_64" else []

    def compile_library(name, out):
        first = places[name][0]
        done = subprocess.run([compiler, first, "-o", f"{out}/{name}", "-r", f"{first.parent}/*.dll", "-r", f"{runtime}/*.dll", "-O", *vectors],
                              stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True)
        return "" if done.returncode == 0 else f"{name}: {done.stdout}"

    with tempfile.TemporaryDirectory() as out, ThreadPoolExecutor(len(os.sched_getaffinity(0))) as workers:
        faults = [fault for fault in workers.map(lambda name: compile_library(name, out), sorted(places)) if fault]
        if faults:
            sys.exit("\n".join(faults))
        # Only now, since each library is read while others are compiled.
        for name, everywhere in places.items():
            for place in everywhere:
                shutil.copyfile(f"{out}/{name}", place)


main(*sys.argv[1:])
