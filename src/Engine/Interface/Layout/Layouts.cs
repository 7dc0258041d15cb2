using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

internal static class Layouts
{
    /// <summary>The rectangle of a child that a stack or grid has to place, if it is one.</summary>
    public static Rectangle? Member(SceneObject child)
        => child.IsActive && child.IsAlive && child.Find<Rectangle>() is { IsLeftOut: false } rectangle ? rectangle : null;
}
