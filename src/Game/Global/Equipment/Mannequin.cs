using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>A dressed body that only acts: in the menus, the shop's preview, talks, portraits and films. Nothing can happen to it.</summary>
public abstract class Mannequin : DressableObject, ISubBean
{
    public const string Standing = "IdleCalm";

    /// <summary>Seconds.</summary>
    protected const float BlendTime = 0.3f;

    private readonly List<ClothesInfo> equipped = [];

    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] protected IDatabaseManager databaseManager = null!;

    private string clip = "";

    public Liveliness Life => Animator.Life!;

    /// <summary>Of the body that it has now, in metres.</summary>
    public float Height { get; private set; }

    protected PlayerModelInfo PlayerBody => BodyOf(slotsManager.GetEquippedArchetype());

    protected PlayerModelInfo HumanBody => databaseManager.GetInfo<PlayerModelInfo>(PlayerModelInfo.Default);

    /// <summary>In the form and the clothes that the hero has now.</summary>
    public void DressLikePlayer()
    {
        equipped.Clear();
        slotsManager.GetAllEquippedClothes(equipped);
        Dress(PlayerBody, equipped);
    }

    /// <summary>Goes over into another clip. False where it is running already, and goes on.</summary>
    public bool Act(string newClip)
    {
        // A film may have left another clip in its animator.
        if (clip == newClip && Animator.GetClip(Animator.State().Name)?.Name == newClip) return false;
        Animator.Act(clip = newClip, over: BlendTime);
        return true;
    }

    /// <summary>His own where the form has no figure.</summary>
    protected PlayerModelInfo BodyOf(ArchetypeInfo form) => databaseManager.GetInfo(form.PlayerModelName) is { Model: not "" } body ? body : HumanBody;

    protected static Animator AddAnimator(SceneObject thing, AnimatorTiming timing) => thing.Add(new Animator
    {
        Machine = thing.World.Animation.GetMachine(Acting.Machine), Renderer = thing.Add(new ModelRenderer()), Life = new(), Timing = timing,
    });

    protected void Dress(PlayerModelInfo body, List<ClothesInfo> clothes)
    {
        Height = body.ModelHeight;
        Dress(body.CanBeDressed ? clothes : [], Animator.Renderer!, body.Model);
    }
}
