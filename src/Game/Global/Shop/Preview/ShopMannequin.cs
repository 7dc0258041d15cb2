using Halyard.Engine.Animation;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The body in the shop's preview: it wears and holds what it is given, and shows it with a move.</summary>
public sealed class ShopMannequin : DressableObject, ISubBean
{
    private const string IdleClip = "IdleCalm";

    /// <summary>Seconds.</summary>
    private const float BlendTime = 0.25f;

    /// <summary>States of the acting machine. Clips take turns in them, so that one blends into the next.</summary>
    private static readonly string[] Slots = ["First", "Second"];

    private ModelRenderer figure = null!;
    private ModelRenderer? weaponModel;
    private int curPreviewAnimIndex;
    private string curClip = "";
    private double idleAt = double.PositiveInfinity;

    /// <summary>The model in its hand, if any.</summary>
    public Model? Weapon => weaponModel?.Model;

    public static ShopMannequin AddTo(SceneObject parent)
    {
        var body = parent.AddChild("Mannequin");
        var figure = body.Add(new ModelRenderer());
        var animator = body.Add(new Animator
        {
            Machine = parent.World.Animation.GetMachine("people/acting"), Timing = AnimatorTiming.UnscaledFrames, Renderer = figure, Life = new(),
        });
        return body.Add(new ShopMannequin { Animator = animator, figure = figure });
    }

    /// <param name="items">All that the hero would have on; of the weapons among them only the previewed one is held.</param>
    public void Redress(PlayerModelInfo body, IEnumerable<IInfo> items, ShopItemInfo? itemForPreview)
    {
        bool IsShown(ClothesInfo clothes) => body.CanBeDressed && (!clothes.ShowAccessoryOnMannequinOnlyAsPreview || clothes == itemForPreview
            || itemForPreview is SupportItemInfo support && support.ClothesName.Name == clothes.GetName());

        Dress([.. items.OfType<ClothesInfo>().Where(IsShown).Distinct()], figure, body.Model);
        Canopy?.IsActive = itemForPreview?.ShopPreviewVfx == ShopTimeLineType.ShopGlider;
        string held = itemForPreview is WeaponInfo weapon ? weapon.GetPreviewModel() : "";
        if (held != "") weaponModel ??= Animator.GetBone("Grip.R").AddChild("Weapon").Add(new ModelRenderer());
        weaponModel?.Model = held == "" ? null : World.Models.Get(held);
    }

    /// <param name="animation">None lets it stand at ease. The move that is running goes on.</param>
    public void Animate(ShopPreviewAnimationInfo? animation)
    {
        string clip = animation?.Animation ?? IdleClip;
        if (clip == curClip) return;
        (curClip, curPreviewAnimIndex) = (clip, 1 - curPreviewAnimIndex);
        string slot = Slots[curPreviewAnimIndex];
        Animator.SetClip(slot, clip);
        Animator.Play(slot, over: BlendTime);
        bool ends = animation?.AnimationType == ShopPreviewAnimationType.IdleAfterFinish;
        idleAt = ends ? Clock.UnscaledNow + Animator.GetClip(slot)!.Seconds - BlendTime : double.PositiveInfinity;
    }

    protected override void OnFrame()
    {
        if (Clock.UnscaledNow >= idleAt) Animate(null);
    }

    /// <summary>Whoever has its animator meanwhile leaves another clip in it.</summary>
    protected override void OnDisable() => curClip = "";
}
