using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Global.Interface.Customization;

/// <summary>Renders the hero in his first clothes and one of the bodies for the interface. He turns on a stage high above the city.</summary>
public sealed class BodyPreview : Component, IBean
{
    /// <summary>Size of the picture in reference pixels.</summary>
    public const int Width = 400, Height = 480;

    private const string Hero = "people/hero";

    /// <summary>Amplitude of the turning in degrees, and its angular frequency in radians a second.</summary>
    private const float Swing = 35, SwingRate = 0.7f;

    [Inject] private IDatabaseManager databaseManager = null!;
    private ModelRenderer figure = null!;

    /// <summary>The render target, at double resolution to smooth its edges.</summary>
    public RenderTarget Picture { get; } = new(2 * Width, 2 * Height);

    public static void AddTo(SceneObject services)
    {
        var stage = services.AddChild("BodyPreview");
        stage.Transform.Position = new(200, 1500, 0);
        var preview = stage.Add(new BodyPreview());
        var set = stage.AddChild("Set");
        set.IsActive = false;
        preview.figure = set.AddChild("Figure").Add(new ModelRenderer());
        var eye = set.AddChild("Eye").Add(new Eye { FieldOfView = 24, Far = 20, Target = preview.Picture, Background = Vector4.Zero });
        eye.Transform.LocalPosition = new(0, 0.95f, -4.9f);
        eye.StudioLight = new(-0.45f, 0.4f, -1);
    }

    public void Show(PersType type)
    {
        var hero = World.Models.Get(Hero);
        string body = databaseManager.GetInfo<CustomClothesInfo>(CustomClothesInfo.First).GetCustomRiggedModel(type);
        figure.Model = body == "" ? hero : World.Models.Combine(hero, World.Models.Get(body));
        figure.Outfit = DressableObject.SkinOfFace;
        if (figure.Object.Find<Animator>() == null)
            figure.Object.Add(new Animator { Machine = World.Animation.GetMachine("people/on-foot"), Timing = AnimatorTiming.UnscaledFrames });
        figure.Object.Parent!.IsActive = true;
    }

    public void Hide() => figure.Object.Parent!.IsActive = false;

    protected override void OnFrame()
    {
        if (figure.IsRunning) figure.Transform.LocalRotation = Rotations.Yaw(180 + Swing * (float)Math.Sin(Clock.UnscaledNow * SwingRate));
    }
}
