/*
 * Holds the game's parts as one ordered list of Subject instances, built once when the class is
 * first used. A subject does its work through overrides of AddTo: UnfinishedWares adds a sale rule
 * to the services of a GameSetup, while AbilitySubject adds a component and control modes to a
 * MissionSetup and record checks to a ContentAudit. Nothing here searches for subjects, so a new
 * one joins only when it is entered by hand, at the place that its order calls for.
 */
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Interface;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rating;
using Halyard.Game.Global.Rewards;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Store;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Global;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.Activity.Balloons;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Analytics;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Forms;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Input;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Offers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Traffic.Metro;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.World;

namespace Halyard.Game.Launch;

/// <summary>Every subject of the game. Their components are created, and so called in each frame, in this order.</summary>
internal static class Subjects
{
    /// <summary>
    /// The initializer runs once, so each reader gets the same instances, and a subject that kept
    /// state in its fields would share it between them. Moving a line changes behaviour:
    /// AbilitySubject stands after InputSubject and HeroSubject but before HudSubject, so
    /// components that it adds are called after theirs and ahead of the HUD's.
    /// </summary>
    public static IReadOnlyList<Subject> All { get; } =
    [
        new FoundationSubject(),
        new MenuSubject(),
        new ServicesSubject(),
        new ConsentSubject(),
        new AdvertsSubject(),
        new AnalyticsSubject(),
        new StoreSubject(),
        new RatingSubject(),
        new TutorialSubject(),
        new ShopSubject(),
        new UnfinishedWares(),
        new OffersSubject(),
        new CraftSubject(),
        new RewardsSubject(),
        new CasinoSubject(),
        new InputSubject(),
        new EquipmentSubject(),
        new WeaponSubject(),
        new CameraSubject(),
        new HeroSubject(),
        new WorldSubject(),
        new PeopleSubject(),
        new CrowdSubject(),
        new PoliceSubject(),
        new VehicleSubject(),
        new TrafficSubject(),
        new SmartSubject(),
        new MetroSubject(),
        new ThingsSubject(),
        new MovesSubject(),
        new AbilitySubject(),
        new BossSubject(),
        new FormsSubject(),
        new MissionRewardsSubject(),
        new MissionOffersSubject(),
        new QuestSubject(),
        new ActivitySubject(),
        new BalloonSubject(),
        new StreetsSubject(),
        new TurretSubject(),
        new WeaponAnalyticsSubject(),
        new HudSubject(),
        new MapSubject(),
        new ScriptingSubject(),
    ];
}
