namespace Halyard.Desktop.Tests;

/// <summary>Tests that wait for workers and count bytes run alone.</summary>
[CollectionDefinition(DisableParallelization = true)]
public sealed class Undisturbed;
