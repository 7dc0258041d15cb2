using System.Numerics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Launch;

/// <summary>A street to look at: every kind of thing that the renderer draws, on one block.</summary>
internal static class StreetScene
{
    public static SceneBlueprint Blueprint => new("Street", Build);

    private static void Build(Scene scene)
    {
        var eye = scene.AddObject("Eye");
        eye.Add<Eye>();
        eye.Transform.Position = new Vector3(0, 1.7f, 0);
    }
}
