namespace Halyard.Engine.Objects;

/// <summary>Hears of every change of a world transform. PERF: a delegate for each collider would be a quarter of what a fast drive allocates.</summary>
internal interface ITransformWatcher
{
    void TransformChanged();
}
