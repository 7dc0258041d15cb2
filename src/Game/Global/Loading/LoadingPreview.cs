using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Loading;

/// <summary>A thing out of the shop that turns against the sky, high above wherever the next place is being built.</summary>
[Singleton]
public sealed class LoadingPreview : Component, IBean
{
    private const float RotationSpeed = 30;
    private const float FieldOfView = 30;

    /// <summary>Part of the thing's size that stays free around it.</summary>
    private const float Padding = 0.25f;

    /// <summary>The words below take a share of the picture, so the thing stands that much above its middle.</summary>
    private const float Lift = 0.12f;

    /// <summary>Degrees, so that the words hide the horizon.</summary>
    private const float LookUp = 9;

    private static readonly Vector3 Stage = new(0, 1500, 0);

    private SceneObject turntable = null!;
    private ModelRenderer thing = null!;
    private Eye eye = null!;
    private string model = "";

    public static LoadingPreview AddTo(SceneObject services)
    {
        var stage = services.AddChild("LoadingPreview");
        stage.Transform.Position = Stage;
        stage.IsActive = false;
        var preview = stage.Add(new LoadingPreview());
        preview.turntable = stage.AddChild("Turntable");
        preview.thing = preview.turntable.AddChild("Thing").Add(new ModelRenderer());
        preview.eye = stage.AddChild("Eye").Add(new Eye { FieldOfView = FieldOfView, Near = 0.05f });
        preview.eye.Transform.LocalRotation = Rotations.Euler(-LookUp, 0, 0);
        return preview;
    }

    /// <param name="modelName">None leaves the sky alone.</param>
    public void Show(string modelName)
    {
        model = modelName;
        thing.Model = null;
        Object.IsActive = true;
        World.Picture.OnlyEye = eye;
    }

    public void Hide()
    {
        World.Picture.OnlyEye = null;
        thing.Model = null;
        Object.IsActive = false;
    }

    protected override void OnFrame()
    {
        if (thing.Model == null && model != "" && World.Models.GetIfReady(model) is { } ready)
        {
            thing.Model = ready;
            // It turns about its middle, wherever the model has its own.
            thing.Transform.LocalPosition = -ready.Bounds.Centre;
            turntable.Transform.LocalRotation = Rotations.Yaw(60);
            Frame(ready.Bounds.Size.Length());
        }
        // Turning shows that the game is at work, also while play stands still.
        turntable.Transform.LocalRotation = Rotations.Yaw(RotationSpeed * Clock.UnscaledDelta) * turntable.Transform.LocalRotation;
    }

    private void Frame(float size)
    {
        float radius = size * (1 + Padding) / 2;
        var half = eye.HalfView;
        float distance = radius / Math.Min(half.X, half.Y);
        eye.Transform.LocalPosition = Vector3.Transform(new(0, -2 * Lift * half.Y * distance, -distance), eye.Transform.LocalRotation);
    }
}
