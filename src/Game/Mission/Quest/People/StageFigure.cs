using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>A body for talks, portraits and films: somebody of the story, or the hero's double. It only acts; nothing can happen to it.</summary>
public sealed class StageFigure : DressableObject, ISubBean
{
    public const string Standing = "IdleCalm", Talking = "Talk", OnThePhone = "Phone";

    private const string HeroModel = "people/hero";
    private const float TurnSeconds = 0.15f;

    private readonly List<ClothesInfo> clothes = [];

    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private string clip = "";
    private Quaternion? heading;

    public Liveliness Life => Animator.Life!;

    /// <summary>Where the face is, also before the first picture.</summary>
    public Vector3 Face => Animator.FindHead() ?? Transform.Position + Vector3.UnitY * (Animator.Renderer!.Model?.Bounds.Max.Y * 0.88f ?? 0);

    /// <summary>Whether it moves on in a pause.</summary>
    public bool IsOnStage
    {
        set => Animator.Timing = value ? AnimatorTiming.UnscaledFrames : AnimatorTiming.Frames;
    }

    /// <summary>An inactive figure without a model.</summary>
    public static StageFigure Create(SceneObject parent, string name, BindoraContext context)
    {
        var thing = parent.AddChild(name);
        thing.IsActive = false;
        var machine = thing.World.Animation.GetMachine(Acting.Machine);
        var animator = thing.Add(new Animator { Machine = machine, Renderer = thing.Add(new ModelRenderer()), Life = new(), Timing = AnimatorTiming.Frames });
        return context.InjectDependenciesTo(thing.Add(new StageFigure { Animator = animator }));
    }

    public void ShowPerson(string model)
    {
        Animator.Renderer!.Model = World.Models.Get(model);
        Object.IsActive = true;
    }

    /// <summary>In the form and the clothes that the hero has now.</summary>
    public void ShowHero()
    {
        var form = databaseManager.GetInfo(slotsManager.GetEquippedArchetype().PlayerModelName);
        clothes.Clear();
        if (form.CanBeDressed) slotsManager.GetAllEquippedClothes(clothes);
        Object.IsActive = true;
        Dress(clothes, Animator.Renderer!, form.Model == "" ? HeroModel : form.Model);
    }

    public void Act(string newClip)
    {
        if (clip != newClip || Animator.GetClip(Animator.State().Name)?.Name != newClip) Animator.Act(clip = newClip, over: 0.35f);
    }

    /// <summary>Stands there at once.</summary>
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
