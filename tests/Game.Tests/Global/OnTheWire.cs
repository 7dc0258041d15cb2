namespace Halyard.Game.Tests.Global;

/// <summary>Tests that talk to a server wait by the clock on the wall, so they run alone: building a city takes every worker for seconds.</summary>
[CollectionDefinition(DisableParallelization = true)]
public sealed class OnTheWire;
