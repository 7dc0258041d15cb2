using Halyard.Benchmarks;
using Halyard.Benchmarks.Animation;
using Halyard.Benchmarks.Physics;
using Halyard.Benchmarks.Rendering;

// Each comparison runs its two sides in turn, so a busy machine slows both down alike and only the ratio counts.
Comparison[] comparisons =
[
    new("A physics step of a busy city, against the bare solver", Most: 1.2, () => new LayeredCity(), () => new BareCity()),
    new("A frame of 150 people, against turning their bones alone", Most: 8, () => new Crowd(), () => new BareBones()),
    new("Preparing a picture of a wide city, against turning its places", Most: 12, () => new WideCity(), () => new BareMatrices()),
];

bool allHold = true;
foreach (var comparison in comparisons)
    if (args.Length == 0 || comparison.Name.Contains(args[0])) allHold &= comparison.Run();
return allHold ? 0 : 1;
