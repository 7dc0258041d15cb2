namespace Halyard.Desktop.Rendering.Things;

/// <summary>One shape of a model in its degrees of detail.</summary>
/// <param name="StaysAtOrigin">No node moves it: it is skinned, or the model is a single piece that rests where it was built.</param>
internal sealed record ShownPart(int Node, bool IsSkinned, bool StaysAtOrigin, Shape[] Levels);
