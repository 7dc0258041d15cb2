using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>An acting figure for talks, portraits and cutscenes: a story character, or the hero's double.</summary>
public sealed class StageFigure : Mannequin
{
    public const string Talking = "Talk", OnThePhone = "Phone";

    private const string Hand = "Grip.R";

    private const float TurnSeconds = 0.15f;

    private Quaternion? heading;
    private ModelRenderer? phone;

    /// <summary>Where the face is, also before the first picture.</summary>
    public Vector3 Face => Animator.FindHead() ?? Transform.Position + Vector3.UnitY * (Animator.Renderer!.Model?.Bounds.Max.Y * 0.88f ?? 0);

    /// <summary>Whether it moves on in a pause.</summary>
    public bool IsOnStage
    {
        set => Animator.Timing = value ? AnimatorTiming.UnscaledFrames : AnimatorTiming.Frames;
    }

    /// <summary>Whether there is a telephone in his hand. Some of the hero's forms have none to hold it.</summary>
    public bool HoldsPhone
    {
        set
        {
            bool isShown = value && Animator.Skeleton?.Find(Hand) >= 0;
            if (isShown) phone ??= Animator.GetBone(Hand).AddChild("Phone").Add(new ModelRenderer { Model = World.Models.Get("weapons/hand_phone") });
            phone?.IsEnabled = isShown;
        }
    }

    /// <summary>An inactive figure without a model.</summary>
    public static StageFigure Create(SceneObject parent, string name, BindoraContext context)
    {
        var thing = parent.AddChild(name);
        thing.IsActive = false;
        return context.InjectDependenciesTo(thing.Add(new StageFigure { Animator = AddAnimator(thing, AnimatorTiming.Frames) }));
    }

    public void ShowPerson(string model)
    {
        Animator.Renderer!.Model = World.Models.Get(model);
        Object.IsActive = true;
    }

    public void ShowHero(bool inForm = true)
    {
        Object.IsActive = true;
        DressLikePlayer(inForm);
    }

    /// <summary>Moves the figure to a position at once.</summary>
    public void Put(Standpoint point)
    {
        heading = null;
        Transform.Place(point.Position, point.Rotation);
    }

    public void TurnTo(Quaternion rotation) => heading = rotation;

    protected override void OnFrame()
    {
        if (heading is not { } goal) return;
        Transform.Rotation = Numbers.Slerp(Transform.Rotation, goal, Numbers.Approach(TurnSeconds, Clock.UnscaledDelta));
        if (Rotations.Angle(Transform.Rotation, goal) < 0.5f) heading = null;
    }
}
