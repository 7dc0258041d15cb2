using System.Globalization;
using Halyard.Benchmarks;
using Halyard.Benchmarks.Animation;
using Halyard.Benchmarks.Particles;
using Halyard.Benchmarks.Physics;
using Halyard.Benchmarks.Rendering;
using Halyard.Desktop;
using Halyard.Desktop.Windows;

MemoryKeeper.ShareHeap();

// Both sides of a comparison of pictures draw into the same window.
GameWindow? window = null;
GameWindow Window() => window ??= new("Benchmark", BoxBlock.Width, BoxBlock.Height, isOffscreen: true);

// Each comparison runs its two sides in turn, so a busy machine slows both down alike and only the ratio counts.
// No limit lies more than a quarter above what was measured.
Comparison[] comparisons =
[
    new("A physics step of a busy city, against the bare solver", Most: 1.2, () => new LayeredCity(), () => new BareCity()),
    new("A frame of 150 people, against turning their bones alone", Most: 4.5, () => new Crowd(), () => new BareBones()),
    new("A frame of 50,000 particles, against moving them straight on", Most: 13, () => new Smoke(), () => new BareDrift()),
    new("Preparing a picture of a wide city, against turning its places", Most: 11.6, () => new WideCity(Window()), () => new BareMatrices()),
    new("Drawing two thousand boxes in the plain quality, against the least that shows them", Most: 1.1,
        () => new OwnBlock(Window()), () => new BareBlock(Window()), Rounds: 30, TurnsPerRound: 1) { CountsProcessorTime = true },
    Street("by day", hour: 11, most: 17),
    Street("at night", hour: 22, most: 18),
];

// These run the whole game, and each wants a process of its own, so they run only when they are asked for.
(string Name, Func<bool> Run)[] trials =
[
    (ProgramStart.Name, ProgramStart.Run),
    (CityArrival.Name, () => CityArrival.Run(Window())),
    (CityEntries.Name, () => CityEntries.Run(Window())),
    (OldMoorings.QualitiesName, () => OldMoorings.CompareQualities(Window())),
    (OldMoorings.CrowdName, () => OldMoorings.CountCrowd(Window())),
    (CityViews.Name, () => CityViews.Count(Window())),
    (CityFlight.Name, () => CityFlight.Run(Window())),
    (FirstSights.Name, () => FirstSights.Run(Window())),
    (BusyCity.CrowdName, () => BusyCity.Walk(Window())),
    (BusyCity.FightName, () => BusyCity.Fight(Window())),
    (BusyCity.DriveName, () => BusyCity.Drive(Window())),
    (WindowPlay.Name, () => WindowPlay.Run(args.Length > 1 ? double.Parse(args[1], CultureInfo.InvariantCulture) : 20)),
];

var chosenComparisons = comparisons.Where(comparison => args.Length == 0 || comparison.Name.Contains(args[0])).ToArray();
var chosenTrials = trials.Where(trial => args.Length > 0 && trial.Name.Contains(args[0])).ToArray();
bool allHold = chosenComparisons.Length + chosenTrials.Length > 0;
if (!allHold) Console.Error.WriteLine($"No benchmark has \"{args[0]}\" in its name.");
foreach (var comparison in chosenComparisons) allHold &= comparison.Run();
foreach (var (name, run) in chosenTrials)
{
    Console.WriteLine(name);
    allHold &= run();
}
window?.Dispose();
return allHold ? 0 : 1;

Comparison Street(string when, float hour, double most) => new($"The street on High {when}, against two thousand bare boxes", most,
    () => new StreetPicture(Window(), hour), () => new BareBlock(Window()), Rounds: 13, TurnsPerRound: 1) { WarmUpRounds = 2, CountsProcessorTime = true };
