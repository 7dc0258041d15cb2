using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>A dressed body that only plays animations: in the menus, the shop's preview, talks, portraits and films. It has no gameplay.</summary>
public abstract class Mannequin : DressableObject, ISubBean
{
    public const string Standing = "IdleCalm";

    /// <summary>Seconds.</summary>
    protected const float BlendTime = 0.3f;

    private readonly List<ClothesInfo> equipped = [];

    [Inject] private ISlotsManager slotsManager = null!;

    private string clip = "";

    public Liveliness Life => Animator.Life!;

    /// <summary>Height of the present body in metres.</summary>
    public float Height { get; private set; }

    protected PlayerModelInfo PlayerBody => BodyOf(slotsManager.GetEquippedArchetype());

    protected PlayerModelInfo HumanBody => databaseManager.GetInfo<PlayerModelInfo>(PlayerModelInfo.Default);

    /// <summary>Takes over the hero's clothes, and his form or else his own body.</summary>
    public void DressLikePlayer(bool inForm = true)
    {
        equipped.Clear();
        slotsManager.GetAllEquippedClothes(equipped);
        Dress(inForm ? PlayerBody : HumanBody, equipped);
    }

    /// <summary>Blends to another clip. False where it is running already, and continues.</summary>
    public bool Act(string newClip)
    {
        // A film may have left another clip in its animator.
        if (clip == newClip && Animator.GetClip(Animator.State().Name)?.Name == newClip) return false;
        Animator.Act(clip = newClip, over: BlendTime);
        return true;
    }

    /// <summary>The model of a form; the hero's own where the form has none.</summary>
    protected PlayerModelInfo BodyOf(ArchetypeInfo form) => databaseManager.GetInfo(form.PlayerModelName) is { Model: not "" } body ? body : HumanBody;

    protected static Animator AddAnimator(SceneObject thing, AnimatorTiming timing) => thing.Add(new Animator
    {
        Machine = thing.World.Animation.GetMachine(Acting.Machine), Renderer = thing.Add(new ModelRenderer()), Life = new(), Timing = timing,
    });

    protected void Dress(PlayerModelInfo body, List<ClothesInfo> clothes)
    {
        Height = body.ModelHeight;
        body.RemoveHidden(clothes);
        Dress(clothes, Animator.Renderer!, body);
    }
}
