using Halyard.Engine.Animation;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>
/// The mannequin of the menus and the shop's preview: it takes on a form, wears and holds items, and demonstrates them with animations, also in a
/// pause.
/// </summary>
public sealed class ShopMannequin : Mannequin
{
    private ModelRenderer? weaponModel;
    private double idleAt = double.PositiveInfinity;

    /// <summary>The model in its hand, if any.</summary>
    public Model? Weapon => weaponModel?.Model;

    public static ShopMannequin AddTo(SceneObject parent, BindoraContext context)
    {
        var body = parent.AddChild("Mannequin");
        return context.InjectDependenciesTo(body.Add(new ShopMannequin { Animator = AddAnimator(body, AnimatorTiming.UnscaledFrames) }));
    }

    /// <param name="items">All that the hero would have on; of the weapons among them only the previewed one is held.</param>
    /// <param name="itemForPreview">What only a person can wear is shown on the hero's own body, whatever his form.</param>
    public void Redress(IEnumerable<IInfo> items, ShopItemInfo? itemForPreview)
    {
        bool IsShown(ClothesInfo clothes) => !clothes.ShowAccessoryOnMannequinOnlyAsPreview || clothes == itemForPreview
            || itemForPreview is SupportItemInfo support && support.ClothesName.Name == clothes.GetName();

        var body = itemForPreview switch
        {
            null => PlayerBody,
            ArchetypePackShopInfo { Archetypes: [var form, ..] } => BodyOf(databaseManager.GetInfo(form)),
            _ => HumanBody,
        };
        Dress(body, [.. items.OfType<ClothesInfo>().Where(IsShown).Distinct()]);
        Canopy?.IsActive = itemForPreview?.ShopPreviewVfx == ShopTimeLineType.ShopGlider;
        string held = itemForPreview is WeaponInfo weapon ? weapon.GetPreviewModel() : "";
        if (held != "") weaponModel ??= Animator.GetBone("Grip.R").AddChild("Weapon").Add(new ModelRenderer());
        weaponModel?.Model = held == "" ? null : World.Models.Get(held);
    }

    /// <param name="animation">None lets it stand at ease.</param>
    public void Animate(ShopPreviewAnimationInfo? animation)
    {
        if (!Act(animation?.Animation ?? Standing)) return;
        bool ends = animation?.AnimationType == ShopPreviewAnimationType.IdleAfterFinish;
        idleAt = ends ? Clock.UnscaledNow + Animator.State().Seconds - BlendTime : double.PositiveInfinity;
    }

    protected override void OnFrame()
    {
        if (Clock.UnscaledNow >= idleAt) Animate(null);
    }
}
