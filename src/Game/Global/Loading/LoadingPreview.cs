using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Assets;

namespace Halyard.Game.Global.Loading;

/// <summary>Shows an item of the shop that turns against the sky, high above wherever the next place is being built.</summary>
[Singleton]
public sealed class LoadingPreview : Component, IBean
{
    private const float RotationSpeed = 30;
    private const float FieldOfView = 30;

    /// <summary>Margin around the item as a fraction of its size.</summary>
    private const float Padding = 0.25f;

    /// <summary>Vertical offset in the view, since texts take its lower part.</summary>
    private const float Lift = 0.12f;

    /// <summary>Upward angle of the camera in degrees, so that the texts hide the horizon.</summary>
    private const float LookUp = 9;

    private const float NightLight = 1;

    private static readonly Vector3 Stage = new(0, 1500, 0);

    private SceneObject turntable = null!;
    private ModelRenderer thing = null!;
    private Eye eye = null!;

    private Lamp lamp = null!;
    private LoadAssetHelper loader = null!;
    private Model? shown;
    private Vector3 startAngles;

    public static LoadingPreview AddTo(SceneObject services)
    {
        var stage = services.AddChild("LoadingPreview");
        stage.Transform.Position = Stage;
        stage.IsActive = false;
        var preview = stage.Add(new LoadingPreview());
        preview.turntable = stage.AddChild("Turntable");
        preview.thing = preview.turntable.AddChild("Thing").Add(new ModelRenderer());
        preview.loader = stage.Add(new LoadAssetHelper { Models = [] });
        preview.eye = stage.AddChild("Eye").Add(new Eye { FieldOfView = FieldOfView, Near = 0.05f });
        preview.eye.Transform.LocalRotation = Rotations.Euler(-LookUp, 0, 0);
        preview.lamp = stage.AddChild("Lamp").Add(new Lamp { IsStreetLamp = true });
        return preview;
    }

    /// <param name="modelName">None leaves the sky alone.</param>
    /// <param name="angles">Rotation in degrees from which it turns on.</param>
    public void Show(string modelName, Vector3 angles)
    {
        startAngles = angles;
        // Models are loaded as the stage becomes active.
        Object.IsActive = false;
        loader.Models = modelName == "" ? [] : [(thing, modelName)];
        Object.IsActive = true;
        (World.Picture.CoveringEye, World.Picture.IsCovered) = (eye, true);
    }

    public void Hide()
    {
        (World.Picture.CoveringEye, World.Picture.IsCovered) = (null, false);
        Object.IsActive = false;
    }

    protected override void OnEnable() => World.Interlude.Moving += Turn;

    protected override void OnDisable() => World.Interlude.Moving -= Turn;

    protected override void OnLateFrame()
    {
        if (thing.Model != shown) Frame(shown = thing.Model);
        Turn(Clock.UnscaledDelta);
    }

    /// <summary>Turning shows that the game is at work, also while play stands still.</summary>
    private void Turn(float seconds)
        => turntable.Transform.LocalRotation = Rotations.Yaw(RotationSpeed * seconds) * turntable.Transform.LocalRotation;

    private void Frame(Model? model)
    {
        if (model == null) return;
        // It turns about its middle, wherever the model has its own.
        thing.Transform.LocalPosition = -model.Bounds.Centre;
        turntable.Transform.LocalRotation = Rotations.Euler(startAngles.X, startAngles.Y, startAngles.Z);
        float radius = model.Bounds.Size.Length() * (1 + Padding) / 2;
        var half = eye.HalfView;
        float distance = radius / Math.Min(half.X, half.Y);
        eye.Transform.LocalPosition = Vector3.Transform(new(0, -2 * Lift * half.Y * distance, -distance), eye.Transform.LocalRotation);
        // At night the sky gives no light; whatever the thing's size, it gets the same.
        lamp.Transform.LocalPosition = new(-distance / 2, distance / 2, -distance / 2);
        lamp.Colour = new Vector3(1, 0.95f, 0.85f) * (NightLight * distance * distance);
        lamp.Reach = 3 * distance;
    }
}
