using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Player;

/// <summary>Which body stands for the hero, what it looks like, what it wears and what it holds.</summary>
public sealed class PlayerBody : ISubBean
{
    private const float RagdollKickForce = 250, LastHitLiveTime = 3;

    private readonly Dictionary<PlayerModelType, SceneObject> models = [];
    private readonly List<ClothesInfo> clothesCache = [];

    [Inject] private BindoraContext context = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    private Engine.World world = null!;
    private IPlayerPresenter[] presenters = [];
    private SceneObject? weaponModel;
    private int playerID;

    /// <summary>Another body stands for the hero.</summary>
    public event Action? Changed;

    public IPlayerPresenter Presenter { get; private set; } = null!;
    public PlayerModelInfo Info { get; private set; } = null!;

    public void Begin(int id, IPlayerPresenter[] bodies, PlayerModelInfo info)
    {
        playerID = id;
        presenters = bodies;
        Info = info;
        world = bodies[0].GetTransform().Object.World;
        // People are roots, so that nothing moves them but their own feet.
        foreach (var presenter in bodies) presenter.GetTransform().Object.SetParent(null);
        Use(bodies[0], new());
    }

    /// <summary>Another form of the hero takes over, where he is.</summary>
    public void ChangeModel(PlayerModelInfo info)
    {
        if (info == Info) return;
        Info = info;
        var old = new List<SceneObject>(models.Values);
        models.Clear();
        Presenter.DeInit();
        Use(Presenter, new());
        foreach (var model in old) model.Destroy();
    }

    public T Use<T>(LastHit lastHit) where T : class, IPlayerPresenter
    {
        if (Presenter.GetType() == typeof(T)) return (T)Presenter;
        var next = Array.Find(presenters, presenter => presenter.GetType() == typeof(T))
            ?? throw new InvalidOperationException($"Not found presenter with type {typeof(T)}.");
        Use(next, lastHit);
        return (T)next;
    }

    public void Dress()
    {
        if (!Info.CanBeDressed) return;
        clothesCache.Clear();
        slotsManager.GetAllEquippedClothes(clothesCache);
        Presenter.SetClothes(clothesCache, Info.Model);
    }

    public void Hold(IPlayerWeapon? weapon)
    {
        poolManager.ReturnToPool(weaponModel);
        weaponModel = weapon?.GameplayModel is { } template ? poolManager.GetFromPool(template) : null;
        if (weaponModel == null) return;
        weaponModel.SetLayer(Presenter.GetTransform().Object.Layer, withChildren: true);
        Presenter.SetWeaponModel(weaponModel);
    }

    private void Use(IPlayerPresenter next, LastHit lastHit)
    {
        var previous = Presenter == next ? null : Presenter;
        bool isArmed = weaponModel is { IsActiveInTree: true };
        if (previous != null) next.GetTransform().Place(previous.GetTransform().Position, previous.GetTransform().Rotation);
        if (next is ISubBean bean) context.InjectDependenciesTo(bean);
        next.Setup(playerID, ModelFor(next.UsedModelType()), Info.ModelMass);
        Presenter = next;
        next.GetAnimator().Restart();
        if (previous != null)
        {
            // The new body goes on from the pose of the old one.
            if (next is RagdollPlayerPresenter lying) Fall(lying, previous, lastHit);
            else next.GetAnimator().TakePose(previous.GetAnimator());
            previous.DeInit();
            if (weaponModel != null) next.SetWeaponModel(weaponModel);
            next.ShowWeapon(isArmed);
        }
        Dress();
        Changed?.Invoke();
    }

    private SceneObject ModelFor(PlayerModelType type)
    {
        if (!models.TryGetValue(type, out var model)) models.Add(type, model = HeroModels.Make(Info, type).Instantiate(world));
        return model;
    }

    private static void Fall(RagdollPlayerPresenter lying, IPlayerPresenter standing, LastHit lastHit)
    {
        var ragdoll = lying.Ragdoll;
        ragdoll.Fall(standing.GetRigidbody()?.Velocity ?? Vector3.Zero, standing.GetAnimator());
        if (lying.Clock.Now - lastHit.Time > LastHitLiveTime || ragdoll.Bodies.Length == 0) return;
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
