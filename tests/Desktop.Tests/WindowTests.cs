namespace Halyard.Desktop.Tests;

/// <summary>Put a test class into this collection to get the <see cref="OneWindow"/>.</summary>
[CollectionDefinition(Name)]
public sealed class WindowTests : ICollectionFixture<OneWindow>
{
    public const string Name = "Window";
}
