using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero's active presenter, with his model, his clothes and what he holds.</summary>
internal sealed class PlayerBody(PlayerManager player) : ISubBean, IPostInject
{
    private const float RagdollKickForce = 250, LastHitLiveTime = 3;

    private readonly Dictionary<PlayerModelType, SceneObject> models = [];
    private readonly List<ClothesInfo> clothesCache = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private IPlayerPresenter[] presenters = [];
    private IPlayerWeapon? weapon;
    private SceneObject? weaponModel;

    public IPlayerPresenter Presenter { get; private set; } = null!;

    public PlayerModelInfo Info { get; private set; } = player.Form.Model;

    public void PostInject()
    {
        presenters = [.. player.Object.AllBelow<IPlayerPresenter>(withInactive: true)];
        if (presenters.Length == 0) throw new InvalidOperationException("Not found any player presenters.");
        // People are roots, so that nothing moves them but their own feet.
        foreach (var presenter in presenters) presenter.GetTransform().Object.SetParent(null);
        SetUp(presenters[0]);

        inventoryManager.AddListener<ChangeClothEvent>(_ => Dress(), EventContextType.Scene);
        // The player may have chosen another body in the menu.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => Dress(), EventContextType.Scene);
        playerWeaponManager.AddListener<ChangeWeaponEvent>(OnWeaponChange, EventContextType.Scene);
    }

    /// <summary>Applies a form's model, size and mass. He stays as he stands or lies, with what he holds.</summary>
    public void Reshape(PlayerModelInfo info)
    {
        Info = info;
        foreach (var model in models.Values) HeroModels.Fit(model, Info);
        if (Presenter is ComplexPlayerPresenter upright)
        {
            upright.Mass = Info.ModelMass;
            upright.FitReach(Info.ModelHeight);
        }
        Dress();
        TellChange();
    }

    public T Use<T>(LastHit lastHit) where T : class, IPlayerPresenter
    {
        if (Presenter.GetType() == typeof(T)) return (T)Presenter;
        var next = Array.Find(presenters, presenter => presenter.GetType() == typeof(T))
            ?? throw new InvalidOperationException($"Not found presenter with type {typeof(T)}.");
        Change(Presenter, next, lastHit);
        return (T)next;
    }

    public void Dress()
    {
        clothesCache.Clear();
        slotsManager.GetAllEquippedClothes(clothesCache);
        Info.RemoveHidden(clothesCache);
        Presenter.SetClothes(clothesCache, Info);
    }

    public void Hold(IPlayerWeapon? newWeapon)
    {
        if (newWeapon?.GetName() == weapon?.GetName()) return;
        weapon = newWeapon;
        poolManager.ReturnToPool(weaponModel);
        weaponModel = weapon?.GameplayModel is { } template ? poolManager.GetFromPool(template) : null;
        weaponModel?.SetLayer(Presenter.GetTransform().Object.Layer, withChildren: true);
        Presenter.SetWeaponModel(weaponModel);
        Presenter.ShowWeapon(weapon?.ShopCategory != ShopCategory.VehicleWeapon);
    }

    private void SetUp(IPlayerPresenter next)
    {
        var type = next.UsedModelType();
        if (!models.TryGetValue(type, out var model)) models.Add(type, model = HeroModels.Make(Info, type).Instantiate(player.World));
        if (next is ISubBean bean) context.InjectDependenciesTo(bean);
        next.Setup(player.GetPlayerID(), model, Info.ModelMass);
        (next as ComplexPlayerPresenter)?.FitReach(Info.ModelHeight);
        next.GetAnimator().Restart();
        Presenter = next;
    }

    /// <summary>Switches to another presenter, which continues from the position and the pose of the old one.</summary>
    private void Change(IPlayerPresenter previous, IPlayerPresenter next, LastHit lastHit)
    {
        bool isArmed = weaponModel is { IsActiveInTree: true };
        next.GetTransform().Place(previous.GetTransform().Position, previous.GetTransform().Rotation);
        SetUp(next);
        // Dressed first: another suit is another figure, and limbs are made for the figure that falls.
        Dress();
        if (next is RagdollPlayerPresenter lying) Fall(lying, previous, lastHit);
        else next.GetAnimator().TakePose(previous.GetAnimator());
        previous.DeInit();
        next.SetWeaponModel(weaponModel);
        next.ShowWeapon(isArmed);
        TellChange();
    }

    private void TellChange()
        => player.Events.RaiseEvent<PlayerPresenterChangeEvent>(new() { PresenterParameters = new(Presenter, Info.ModelHeight) });

    private void OnWeaponChange(PlayerWeaponEventParameters news)
    {
        if (news is { Equip: true, Slot: ShotSlot.Shoot }) Hold(news.Weapon);
    }

    private static void Fall(RagdollPlayerPresenter lying, IPlayerPresenter standing, LastHit lastHit)
    {
        var ragdoll = lying.Ragdoll;
        bool isStruck = lying.Clock.Now - lastHit.Time <= LastHitLiveTime;
        lying.Fall(standing, isStruck ? lastHit.HitDirection.Flat().Unit() : default);
        if (!isStruck || ragdoll.Bodies.Length == 0) return;
        var struck = ragdoll.Bodies[0];
        float mass = 0;
        foreach (var body in ragdoll.Bodies)
        {
            mass += body.Mass;
            if (DistanceTo(body) < DistanceTo(struck)) struck = body;
        }
        // A forearm alone would fly off with it: the whole body takes the blow, and the part that was struck takes it twice.
        var push = lastHit.HitDirection.Unit() * (RagdollKickForce / mass);
        foreach (var body in ragdoll.Bodies) body.Velocity += body == struck ? push * 2 : push;

        float DistanceTo(Body body) => Vector3.DistanceSquared(body.Transform.Position, lastHit.HitPosition);
    }
}
