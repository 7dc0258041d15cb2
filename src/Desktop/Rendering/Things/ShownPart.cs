namespace Halyard.Desktop.Rendering.Things;

/// <summary>One shape of a model in its degrees of detail.</summary>
internal sealed record ShownPart(int Node, bool IsSkinned, Shape[] Levels);
