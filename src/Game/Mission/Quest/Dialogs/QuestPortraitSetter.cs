using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>Renders the speaker's face for the small window of a talk.</summary>
public interface IQuestPortraitSetter : IBean
{
    /// <summary>Person on the stage, if any.</summary>
    StageFigure? Sitter { get; }

    void ShowNPC(string model);

    void ShowPlayer();

    /// <summary>The texture with the speaker's portrait. It is always the same one, and alive while somebody is shown.</summary>
    RenderTarget GetPortraitTexture();

    /// <summary>Empties the stage and switches its camera off.</summary>
    void DeleteRenderTexture();
}

/// <summary>A studio for portraits high above the city.</summary>
public sealed class QuestPortraitSetter : Component, IQuestPortraitSetter
{
    /// <summary>Size of the portrait's texture in pixels: twice as fine as it is shown, which smooths its edges.</summary>
    private const int PortraitRenderTextureSize = 512;

    private const float CameraOffsetZFromFace = 2, FollowSeconds = 0.3f;

    /// <summary>Direction of the portrait's camera: a little from the side, and from the head's joint up to the eyes.</summary>
    private static readonly Vector3 View = Vector3.Normalize(new(-0.3f, 0.04f, 1)), ToEyes = new(0, 0.07f, 0);

    private readonly RenderTarget picture = new(PortraitRenderTextureSize, PortraitRenderTextureSize);

    [Inject] private BindoraContext context = null!;

    private SceneObject root = null!;
    private Eye portraitCamera = null!;
    private StageFigure? person, hero;
    private Vector3? aim;

    public StageFigure? Sitter { get; private set; }

    public static void AddTo(SceneObject holder)
    {
        var setter = holder.Add(new QuestPortraitSetter());
        var root = setter.root = holder.AddChild("Portrait stage");
        (root.IsActive, root.Layer, root.Transform.Position) = (false, holder.World.Layers[MissionLayers.UI], new(-200, 1500, 0));
        setter.portraitCamera = root.AddChild("Eye").Add(new Eye { FieldOfView = 12.5f, Near = 0.5f, Far = 30, Target = setter.picture, Background = Vector4.Zero });
        setter.portraitCamera.StudioLight = new(-0.45f, 0.4f, 1);
    }

    public void ShowNPC(string model)
    {
        Seat(person ??= StageFigure.Create(root, "Person", context));
        person.ShowPerson(model);
    }

    public void ShowPlayer()
    {
        Seat(hero ??= StageFigure.Create(root, "Hero", context));
        hero.ShowHero();
    }

    public RenderTarget GetPortraitTexture() => picture;

    public void DeleteRenderTexture()
    {
        Sitter?.Object.IsActive = false;
        (Sitter, root.IsActive) = (null, false);
    }

    protected override void OnLateFrame()
    {
        if (Sitter == null) return;
        var face = Sitter.Face + ToEyes;
        aim = aim is { } last ? Vector3.Lerp(last, face, Numbers.Approach(FollowSeconds, Clock.UnscaledDelta)) : face;
        // A giant's face is as large in the window as anybody's.
        float distance = CameraOffsetZFromFace * Math.Max(1, (face.Y - root.Transform.Position.Y) / Person.Height);
        portraitCamera.Transform.Place(aim.Value + View * distance, Rotations.Look(-View));
        Sitter.Life.Focus = portraitCamera.Transform.Position;
    }

    private void Seat(StageFigure figure)
    {
        DeleteRenderTexture();
        (Sitter, root.IsActive, aim, figure.IsOnStage) = (figure, true, null, true);
    }
}
