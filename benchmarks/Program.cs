using Halyard.Benchmarks;
using Halyard.Benchmarks.Animation;
using Halyard.Benchmarks.Particles;
using Halyard.Benchmarks.Physics;
using Halyard.Benchmarks.Rendering;
using Halyard.Desktop.Windows;

// Both sides of a comparison of pictures draw into the same window.
GameWindow? window = null;
GameWindow Window() => window ??= new("Benchmark", BoxBlock.Width, BoxBlock.Height, isOffscreen: true);

// Each comparison runs its two sides in turn, so a busy machine slows both down alike and only the ratio counts.
Comparison[] comparisons =
[
    new("A physics step of a busy city, against the bare solver", Most: 1.2, () => new LayeredCity(), () => new BareCity()),
    new("A frame of 150 people, against turning their bones alone", Most: 8, () => new Crowd(), () => new BareBones()),
    new("A frame of 50,000 particles, against moving them straight on", Most: 24, () => new Smoke(), () => new BareDrift()),
    new("Preparing a picture of a wide city, against turning its places", Most: 16, () => new WideCity(Window()), () => new BareMatrices()),
    new("Drawing two thousand boxes in the plain quality, against the least that shows them", Most: 1.1,
        () => new OwnBlock(Window()), () => new BareBlock(Window()), Rounds: 30, TurnsPerRound: 1),
];

bool allHold = true;
foreach (var comparison in comparisons)
    if (args.Length == 0 || comparison.Name.Contains(args[0])) allHold &= comparison.Run();
// It takes three minutes, so it runs only when it is asked for.
if (args.Length > 0 && CityFlight.Name.Contains(args[0]))
{
    using var flight = new CityFlight(Window());
    allHold &= flight.Run();
}
window?.Dispose();
return allHold ? 0 : 1;
