/*
 * Gathers the mission's services in one object, so that quest code can be handed this single
 * reference instead of asking for dozens of beans itself. It is filled in three stages:
 * construction takes the world and creates the property container, injection sets the services,
 * and PostInject then builds Helpers on top of them. What a later stage provides is null or empty
 * until then, so reads belong after PostInject. Outsiders can't replace the references, since the
 * setters are private or absent, but the objects behind them are shared, and a change made through
 * one is seen by its other holders.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Races;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.World.Placed;

namespace Halyard.Game.Mission.Quest;

/// <summary>The services and helpers that tasks work with.</summary>
internal sealed class QuestReferencesContainer(Engine.World world) : ISubBean, IPostInject
{
    /// <summary>
    /// The type is written as Engine.World because Halyard.Game.Mission.World is a namespace, and
    /// from here the bare name would find that instead of the class.
    /// </summary>
    public Engine.World World => world;

    /// <summary>
    /// The attribute is aimed at the hidden field behind the property, so injection needs no public
    /// setter. The null! only quiets the nullable check: a read before injection still gives null.
    /// A further service needs just one more property of this form.
    /// </summary>
    [field: Inject] public BindoraContext BindoraContext { get; private set; } = null!;
    [field: Inject] public IQuestManager QuestManagerInstance { get; private set; } = null!;
    /// <summary>
    /// QuestPlaces reaches the source point through GetQuestPropertyContainer of this adapter, and
    /// adds the offset of a point whose IsSource is set.
    /// </summary>
    [field: Inject] public IQuestDataAdapter QuestDataAdapter { get; private set; } = null!;
    /// <summary>
    /// LentVehicle can be null. QuestPlaces.Locate then falls back on the named place of the point,
    /// or without one on the source point or the world's origin.
    /// </summary>
    [field: Inject] public IQuestVehicleAdapter QuestVehicleAdapter { get; private set; } = null!;
    [field: Inject] public IPlayerManager PlayerManagerInstance { get; private set; } = null!;
    /// <summary>
    /// The type of the current actor tells what the hero is doing. QuestStarter compares it with
    /// IGetOutFromCarPlayerActor, and asks again in each frame, since an actor kept from earlier
    /// would hide the change.
    /// </summary>
    [field: Inject] public ICurrentActorProcessor CurrentActorProcessorInstance { get; private set; } = null!;
    [field: Inject] public IPoolManager PoolManagerInstance { get; private set; } = null!;
    [field: Inject] public IDialogView DialogViewInstance { get; private set; } = null!;
    [field: Inject] public IFilmManager FilmManager { get; private set; } = null!;
    [field: Inject] public IQuestActors Actors { get; private set; } = null!;
    /// <summary>
    /// Locate turns an offset with the place unless the point is exact: an offset of (0, 0, 2) from
    /// a place at (10, 0, 5) gives (10, 0, 7) if that is unrotated, and (10, 0, 3) if it is turned
    /// half round. An unknown place name throws KeyNotFoundException.
    /// </summary>
    [field: Inject] public IQuestPlaces Places { get; private set; } = null!;
    [field: Inject] public IGameModeManager GameModeManagerInstance { get; private set; } = null!;
    [field: Inject] public ITutorialManager TutorialManagerInstance { get; private set; } = null!;
    [field: Inject] public IGpsManager GpsManagerInstance { get; private set; } = null!;
    [field: Inject] public ITargetMarkManager TargetMarkManagerInstance { get; private set; } = null!;
    [field: Inject] public IUniversalDialer UniversalDialerInstance { get; private set; } = null!;
    [field: Inject] public INPCManager NpcManagerInstance { get; private set; } = null!;
    [field: Inject] public IPoliceManager PoliceManagerInstance { get; private set; } = null!;
    [field: Inject] public IRuntimeGeneratorID GeneratorIdInstance { get; private set; } = null!;
    [field: Inject] public ICommonGameUIController CommonGameUIControllerInstance { get; private set; } = null!;
    [field: Inject] public ICommonGameView CommonGameViewInstance { get; private set; } = null!;
    [field: Inject] public IMapManager MapManagerInstance { get; private set; } = null!;
    [field: Inject] public ISlotsManager SlotsManagerInstance { get; private set; } = null!;
    [field: Inject] public IStorageManager StorageManagerInstance { get; private set; } = null!;
    [field: Inject] public IAdsManager AdsManagerInstance { get; private set; } = null!;
    [field: Inject] public ISoundManager SoundManager { get; private set; } = null!;
    [field: Inject] public ICameraManager CameraManagerInstance { get; private set; } = null!;
    /// <summary>
    /// IsSceneView is false while a menu is open. QuestStarter explains only then why a quest
    /// doesn't begin, and returns to the scene view before it starts one.
    /// </summary>
    [field: Inject] public ICanvasManager CanvasManager { get; private set; } = null!;
    [field: Inject] public IDatabaseManager Database { get; private set; } = null!;
    [field: Inject] public IShopManager ShopManager { get; private set; } = null!;
    [field: Inject] public IShopUIController ShopUiController { get; private set; } = null!;
    [field: Inject] public IBuffManager BuffManagerInstance { get; private set; } = null!;
    [field: Inject] public IAerostatManager AerostatManagerInstance { get; private set; } = null!;
    [field: Inject] public IPickupManager PickupManagerInstance { get; private set; } = null!;
    [field: Inject] public IPDOManager PdoManager { get; private set; } = null!;
    [field: Inject] public IVFXManager VfxManagerInstance { get; private set; } = null!;
    [field: Inject] public IObjectsOnSceneControlManager ObjectsOnSceneControlManager { get; private set; } = null!;
    [field: Inject] public IGameConditionManager GameConditionManager { get; private set; } = null!;
    [field: Inject] public ILocalizationManager LocalizationManager { get; private set; } = null!;
    [field: Inject] public IRaceResultsUIController RaceResultsUiController { get; private set; } = null!;
    [field: Inject] public IPlayerWeaponManager PlayerWeaponManager { get; private set; } = null!;
    /// <summary>
    /// Injected as an array, so a task has to search it for the manager that it needs. It starts
    /// empty rather than null, and a loop over it before injection does nothing.
    /// </summary>
    [field: Inject] public IVehicleManager[] VehicleManagerInstances { get; private set; } = [];
    /// <summary>
    /// Asked for by its class, like BindoraContext, where the other injected services are asked for
    /// by interface.
    /// </summary>
    [field: Inject] public VehicleDepot VehicleDepot { get; private set; } = null!;
    [field: Inject] public ISmartCarManager SmartCarManagerInstance { get; private set; } = null!;
    [field: Inject] public ITransformerManager TransformerManagerInstance { get; private set; } = null!;
    [field: Inject] public IBossManager BossManagerInstance { get; private set; } = null!;
    [field: Inject] public IStaticTurretManager StaticTurretManager { get; private set; } = null!;
    [field: Inject] public ISpatialObjectManager SpatialObjectManagerInstance { get; private set; } = null!;
    [field: Inject] public IJumperManager JumperManagerInstance { get; private set; } = null!;

    /// <summary>
    /// Null until PostInject has run, unlike the services, which are there as soon as injection is
    /// done.
    /// </summary>
    public QuestHelpersContainer Helpers { get; private set; } = null!;

    /// <summary>
    /// Created with this object and kept for its whole life, so it is usable before injection. It
    /// holds the last point that was set, or (0, 0, 0) before the first, and has no reset of its
    /// own.
    /// </summary>
    public QuestPropertyContainer QuestPropertyContainer { get; } = new();

    /// <summary>
    /// Has to wait for injection, because the helpers receive this container and find their
    /// services through it. Built in the constructor, they would meet null references. A second
    /// call would replace the helpers, and whoever had kept the old ones would go on with those.
    /// </summary>
    public void PostInject() => Helpers = new(this);
}
