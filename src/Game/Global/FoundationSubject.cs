/*
 * Puts the basic services into the game and adds the cheats, reports, checks and mission parts
 * that belong to them. The AddTo overloads are separate entrances: one fills the game setup, one
 * checks content during an audit, and one adds to a mission. The game setup goes through
 * AddServices, which registers the saved game migrations on a child object of their own.
 */
using System.Text.Json.Nodes;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Saving;
using Halyard.Game.Common.Threads;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Assets;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.NetworkResources;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Preference.ChangeSets;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global;

/// <summary>The services that all other subjects need: content, saving, belongings, scenes, time, stats and sound.</summary>
internal sealed class FoundationSubject : Subject
{
    /// <summary>
    /// Goes to the StorageManager as its DefaultEquips. The number is the count given. The clothes
    /// and the fist are both equipped and set as default, the pistol is only equipped, and the
    /// currencies and ammunition are merely owned. A weapon set as default here must not share its
    /// slot with another default, because WeaponEquipmentHandler throws on such a conflict.
    /// </summary>
    private static readonly DefaultEquip[] FirstBelongings =
    [
        new(CurrencyInfo.Money, 1500), new(CurrencyInfo.Gems, 20), new(CurrencyInfo.SkillPoints, 2), new(CurrencyInfo.Level, 1),
        new(CustomClothesInfo.First, 1, NeedEquip: true, SetDefault: true), new("Weapon/Melee/Fist", 1, NeedEquip: true, SetDefault: true),
        new("Weapon/Pistol/Pistol9mm", 1, NeedEquip: true), new("Ammo/9mm", 60),
    ];

    public override void AddTo(GameSetup game)
    {
        AddServices(game.Services);
        game.Cheats.AddRange(
        [
            new GiveCheat("money", CurrencyInfo.Money, 100_000), new GiveCheat("gems", CurrencyInfo.Gems, 10_000),
            new GiveCheat("coins", CurrencyInfo.VideoCoins, 50), new GiveCheat("points", CurrencyInfo.SkillPoints, 25),
            new ItemCheat(), new ResourcesCheat(), new ModeCheat(), new LanguageCheat(),
        ]);
        // The report may be asked for while there is no storage manager, and then shows 0 gems
        // instead of failing.
        game.Report<IStorageManager>("gems", storage => storage?.GetItemCount(CurrencyInfo.Gems) ?? 0);
        game.Report<IStorageManager>("items", TellItems);
    }

    public override void AddTo(ContentAudit audit)
    {
        // Reads the settings as AddServices does, but passes a collector for the faults, so that
        // an audit can list them against the settings file.
        CipherSettings.Read(audit.Content, audit.FaultsOf(CipherSettings.File));
        LocalConfigSource.Check(audit);
    }

    /// <summary>
    /// The frame rate is measured by a part of the mission, on a holder of its own, and not by a
    /// global service.
    /// </summary>
    public override void AddTo(MissionSetup mission) => mission.AddHolder("FrameRate").Add(new FPSMetricManager());

    private static JsonObject TellItems(IStorageManager? storage)
    {
        var items = new List<IInfo>();
        // Without a storage manager the list stays empty, so the result is an empty object and the
        // lookup of counts below never runs on null.
        storage?.GetAllItems(items);
        // Each item becomes a property with its name as the key and its count as the value, so 60
        // rounds appear as "Ammo/9mm": 60. Names have to be distinct, as they are keys of one JSON
        // object.
        return new(items.Select(item => KeyValuePair.Create(item.GetName(), (JsonNode?)storage!.GetItemCount(item.GetName()))));
    }

    /// <summary>Registers all migrations of saved games. A new one gets the next number; none is ever changed or removed.</summary>
    private static void AddSaveVersions(SceneObject versions)
    {
        // The manager shares its object with the migrations, each of which carries its number in
        // Ver. The numbers run from 1 to 5 without a gap, so the next is 6.
        versions.Add(new PreferenceVersionManager());
        versions.Add(new Encrypt { Ver = 1 });
        versions.Add(new BoughtItemsFormat { Ver = 2 });
        versions.Add(new CurrentExpFormat { Ver = 3 });
        versions.Add(new OldPrefsConvert { Ver = 4 });
        // The names to delete are given here and not in the migration's class. A preference that
        // is still in use must not be listed, or its saved value would be lost.
        versions.Add(new DeleteUnusedPrefs { Ver = 5, PrefsToDelete = ["ShowBlood"] });
    }

    private static void AddServices(SceneObject services)
    {
        services.Add(new DatabaseManager());
        services.Add(new LocalizationManager());
        services.Add(new SerializationKeyBuilder { Prefix = "Halyard/", Postfix = "Keys" });
        // The cipher settings are read from the content at once, during registration, so the world
        // must have its content before AddServices is called.
        services.Add(new CryptographyManager(CipherSettings.Read(services.World.Content)));
        AddSaveVersions(services.AddChild("SaveVersions"));
        services.Add(new PreferenceManager());
        services.Add(new StorageManager { DefaultEquips = FirstBelongings, LaterDefaults = ["Kick"] });
        services.Add(new OldPrefsConvertManager());
        services.Add(new RentManager());
        services.Add(new GameStatisticsManager());
        services.Add(new NetworkResourcesManager());
        services.Add(new ScenesDatabase());
        services.Add(new LoadSceneManager());
        // GameModeManager and CanvasManager need each other. Both get the other through an
        // injected field, which works whichever is added first; constructor arguments could not
        // express such a circle.
        services.Add(new GameModeManager());
        services.Add(new GameConditionManager());
        services.Add(new LoadAssetManager());
        services.Add(new LoadingUIController());
        // The preview registers itself through its own method, so what it adds is decided there
        // and not in this list.
        LoadingPreview.AddTo(services);
        services.Add(new QualityManager { DefaultConfigIndex = 2 });
        services.Add(new CanvasManager());
        services.Add(new BackButtonManager());
        services.Add(new TimeScaleManager());
        services.Add(new TimeManager());
        services.Add(new RemoteServicesManager());
        // The same class checks its content in the audit overload above, so a change to what it
        // reads concerns both places.
        services.Add(new LocalConfigSource());
        services.Add(new RemoteConfigManager());
        services.Add(new RequestManager());
        services.Add(new RuntimeGeneratorID());
        services.Add(new MainThreadExecutor());
        services.Add(new ExternalThreadExecutor());
        services.Add(new JSONSerializer());
        services.Add(new GlobalFactManager());
        services.Add(new PoolManager());
        services.Add(new StatsManager());
        services.Add(new BuffManager());
        services.Add(new SoundManager());
        services.Add(new ChannelManager());
    }
}
