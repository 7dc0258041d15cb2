/*
 * Groups the skill records of the database into one SkillInfo per category and stat type, keeps
 * its level in step with the storage, and hands it to the view. PostResolved reads all of this
 * once. After that, choosing a category changes the preview and sends the view a list; the view
 * answers with OnSkillSelect for the first skill, and Show returns that skill's details. Buying a
 * level goes through Show as well. Controller and view share the same SkillInfo objects, so a
 * level changed here appears in the list once its row is painted again.
 */
using System.Globalization;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>Lists all skills with the player's levels, and sells the next ones for skill points.</summary>
public sealed class SkillUIController : BaseUIController, ISkillUIController, IPostResolved
{
    private const char SkillNamePartsSeparator = '/';
    private const string SkillNameLvlPrefix = "lvl";

    /// <summary>
    /// The order here is the order of the tabs, since Categories is filtered from this array and
    /// keeps its sequence. A category missing here is not read at all and gets no tab.
    /// </summary>
    private static readonly ShopCategory[] SkillCategories =
    [
        ShopCategory.SkillCommon, ShopCategory.SkillPower, ShopCategory.SkillDefence, ShopCategory.SkillStamina, ShopCategory.SkillKits, ShopCategory.SkillCraft,
        ShopCategory.SkillCarControl, ShopCategory.SkillMeleeWeapon, ShopCategory.SkillPistols, ShopCategory.SkillRifles, ShopCategory.SkillSubMachineGuns,
        ShopCategory.SkillMachineGuns, ShopCategory.SkillLaunchers, ShopCategory.SkillShotguns, ShopCategory.SkillUniqeGuns, ShopCategory.EyeLaser,
        ShopCategory.Fly, ShopCategory.SkillAirplaneTransformer, ShopCategory.SkillVehicleTransformer, ShopCategory.SkillHelicopterTransformer,
        ShopCategory.SkillFireEngineTransformer, ShopCategory.SkillSphereTransformer, ShopCategory.SkillTankTransformer,
        ShopCategory.SkillMotorcycleTransformer, ShopCategory.SkillSharkTransformer, ShopCategory.SkillVehicleWeapon,
    ];

    /// <summary>
    /// After PostResolved this has an entry for each of SkillCategories, even if its list is empty.
    /// OnSkillSelect relies on that when it indexes without a check.
    /// </summary>
    private readonly Dictionary<ShopCategory, List<SkillInfo>> itemsByCategory = [];

    /// <summary>Maps a form of the hero to the shop's pack that contains it.</summary>
    private readonly Dictionary<string, string> packByArchetype = [];

    [Inject] private ISkillView skillShopView = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    private ShopCategory selectedCategory = ShopCategory.SkillPower;
    /// <summary>
    /// Empty when the chosen category needs no special form of the hero. OnSkillSelect sets it, so
    /// the way to the shop follows the skill last shown.
    /// </summary>
    private string selectedArchetypeInfoName = "";

    public IReadOnlyList<ArchetypeSkillContainer> ArchetypeSkillContainers { get; init; } = [];

    public IReadOnlyList<ShopCategory> Categories { get; private set; } = [];

    public void PostResolved()
    {
        // A form contained in several packs keeps the first one read, because TryAdd leaves an
        // existing entry alone.
        foreach (var pack in databaseManager.GetAllInfoByType<ArchetypePackShopInfo>())
            foreach (var form in pack.Archetypes) packByArchetype.TryAdd(form.Name, pack.GetName());
        // Keyed by name so that ReadCategory can match each record to its stat type. Two stat
        // types of the same name would make ToDictionary throw.
        var statTypes = databaseManager.GetAllInfoByType<StatTypeInfo>().ToDictionary(type => type.GetName());
        foreach (var category in SkillCategories) itemsByCategory[category] = ReadCategory(category, statTypes);
        Categories = [.. SkillCategories.Where(category => itemsByCategory[category].Count > 0)];
    }

    public override void OnOpen()
    {
        adsManager.ToggleBanner(false);
        base.OnOpen();
        if (adsManager.IsInterstitialReady()) adsManager.ShowInterstitial(InterstitialAdsPlacements.OpenSkill);
    }

    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
    }

    public void OnSkillCategorySelect(ShopCategory category)
    {
        // Must be set before the view is told: UpdateSkillList calls back into OnSkillSelect,
        // which searches only this category.
        selectedCategory = category;
        skillShopView.UpdateCategoryButtons(category);
        // Before the list, whose first skill makes the mannequin move.
        ChangePreviewModel();
        if (itemsByCategory.TryGetValue(category, out var skills)) skillShopView.UpdateSkillList(skills);
    }

    public void OnSkillSelect(string skillName)
    {
        // A name that is not in the chosen category is ignored, and the view keeps showing what it
        // had.
        if (itemsByCategory[selectedCategory].Find(skill => skill.Name == skillName) is not { } skill) return;
        // Translated anew at each choice, so the texts follow a language changed since
        // PostResolved.
        Translate(skill);
        selectedArchetypeInfoName = FormOf(selectedCategory);
        if (selectedArchetypeInfoName != "")
        {
            skill.ItemIsBought = storageManager.GetItemCount(selectedArchetypeInfoName) > 0;
            skill.Form = localizationManager.Translate(selectedArchetypeInfoName);
        }
        Show(skill);
    }

    public void OnSkillUpgrade(SkillInfo skill)
    {
        // Does nothing after the last level or with too few points. Exactly enough will do: a
        // price of 5 with 5 points leaves 0.
        if (skill.Next is not { } next || storageManager.SkillPoints < next.Price) return;
        storageManager.SkillPoints -= next.Price;
        string item = GetSkillUpgradeNameByLevel(skill.Name, next.Level);
        // A level is owned by owning its item. CheckSkillCurrentLevel below looks for that item,
        // so it has to be stored first.
        storageManager.SetItemCount(item, 1, false);
        slotsManager.EquipItem(item);
        // Moves the skill on, so skill.Next now means the level after the bought one. The local
        // next still holds the bought one, whose price and level the events below report.
        CheckSkillCurrentLevel(skill);
        Show(skill);
        if (skill.Next == null) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.FullSkill, 1);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendSP, next.Price);
        analyticsManager.SendEventParams(AnalyticsEventType.SkillUpdate, item, next.Level);
    }

    public void PreviewManagerStopShow() => shopPreviewManager.StopShow();

    public void ChangePreviewModel()
    {
        string showpiece = ShowpieceOf(selectedCategory);
        shopPreviewManager.PreviewItem(showpiece == "" ? null : databaseManager.GetInfo<ShopItemInfo>(showpiece), isNew: true);
    }

    public void AnimateMannequin(SkillInfo skill)
    {
        if (skill.ShopPreviewAnim != null) shopPreviewManager.AnimateMannequin(skill.ShopPreviewAnim);
    }

    public void GoToShopOnSelectedArchetype()
    {
        if (packByArchetype.TryGetValue(selectedArchetypeInfoName, out string? pack)) shopView.Open(pack);
    }

    /// <summary>
    /// "Health" and 3 give "Health/lvl3". Buying and the check for owned levels both use this name,
    /// so with another format levels already stored would no longer be found.
    /// </summary>
    public static string GetSkillUpgradeNameByLevel(string skillType, int level) => $"{skillType}{SkillNamePartsSeparator}{SkillNameLvlPrefix}{level}";

    /// <summary>The level in a skill's name; -1 for names that belong to no level.</summary>
    public static int GetSkillUpgradeLevelByName(string name)
    {
        // Without a separator LastIndexOf gives -1, so the whole name is examined. "Health/lvl3"
        // gives 3, "Health/lvlx" gives 0 because no number is left, and "Health" gives -1.
        string last = name[(name.LastIndexOf(SkillNamePartsSeparator) + 1)..];
        if (!last.Contains(SkillNameLvlPrefix)) return -1;
        return int.TryParse(last.Replace(SkillNameLvlPrefix, ""), CultureInfo.InvariantCulture, out int level) ? level : 0;
    }

    /// <summary>The item shown on the stage for the skills of a category; by default the hero himself.</summary>
    private string ShowpieceOf(ShopCategory category) => category switch
    {
        ShopCategory.SkillCarControl => "Vehicle/Car/SedanB",
        ShopCategory.SkillPistols => "Weapon/Pistol/G71",
        ShopCategory.SkillRifles => "Weapon/Rifle/AssaultRifle",
        ShopCategory.SkillSubMachineGuns => "Weapon/SMG/AS2",
        ShopCategory.SkillMachineGuns => "Weapon/MachineGun/MachineGun",
        ShopCategory.SkillLaunchers => "Weapon/Launcher/RPG",
        ShopCategory.SkillShotguns => "Weapon/Shotgun/Shotgun12cal",
        ShopCategory.SkillUniqeGuns => "Weapon/Launcher/ImpulseRifle",
        ShopCategory.SkillVehicleWeapon => "Vehicle/Special/Tank",
        ShopCategory.SkillKits => "MedKitPack1",
        ShopCategory.EyeLaser => "EyeLaser",
        ShopCategory.Fly => "Fly",
        _ => packByArchetype.GetValueOrDefault(FormOf(category), ""),
    };

    /// <summary>
    /// A category without a container yields the default one, whose name is null; callers get an
    /// empty string instead.
    /// </summary>
    private string FormOf(ShopCategory category) => ArchetypeSkillContainers.FirstOrDefault(container => container.Category == category).ArchetypeName ?? "";

    private List<SkillInfo> ReadCategory(ShopCategory category, Dictionary<string, StatTypeInfo> statTypes)
    {
        var skills = new List<SkillInfo>();
        foreach (var record in databaseManager.GetAllInfoByShopCategory<StatSkillInfo>(category))
        {
            int level = GetSkillUpgradeLevelByName(record.GetName());
            // Leaves out records whose name carries no level and those whose stat type is not in
            // the database.
            if (level < 0 || !statTypes.TryGetValue(record.StatTypeName.Name, out var type)) continue;
            // Records of one stat type are the levels of one skill. The first of them supplies
            // title, description and animation; later ones add only their level, effect and price.
            var skill = skills.Find(known => known.Name == record.StatTypeName.Name);
            if (skill == null)
            {
                skill = new()
                {
                    Name = type.GetName(), SkillType = type, TitleKey = record.TitleKey, DescriptionKey = record.DescriptionKey,
                    Icon = type.Icon.Length > 0 ? type.Icon : "skill",
                    ShopPreviewAnim = databaseManager.FindInfo<ShopPreviewAnimationInfo>(record.ShopPreviewAnim),
                };
                skills.Add(skill);
            }
            skill.UpgradeInfos.Add(new(level, record.IncreaseArg, record.CurrencyPrice));
        }
        foreach (var skill in skills)
        {
            Translate(skill);
            // Has to wait until all records are read, as it sorts the levels and looks each of
            // them up in the storage.
            CheckSkillCurrentLevel(skill);
        }
        // Skills of equal weight stay in the order they were read, because OrderBy is stable.
        return [.. skills.OrderBy(skill => skill.SkillType.SortWeight)];
    }

    private void Translate(SkillInfo skill)
    {
        skill.Caption = localizationManager.Translate(skill.TitleKey);
        skill.Descr = localizationManager.Translate(skill.DescriptionKey);
    }

    private void CheckSkillCurrentLevel(SkillInfo skill)
    {
        // Ascending order lets the highest owned level win in the loop below: with levels 1 and 3
        // owned, the result is 3. With none owned it stays 0.
        skill.UpgradeInfos.Sort((a, b) => a.Level.CompareTo(b.Level));
        skill.CurrentUpgrade = 0;
        foreach (var upgrade in skill.UpgradeInfos)
            if (storageManager.GetItemCount(GetSkillUpgradeNameByLevel(skill.Name, upgrade.Level)) > 0) skill.CurrentUpgrade = upgrade.Level;
    }

    /// <summary>Says what the hero gains over one without skills, now and with the next level. His clothes count, too.</summary>
    private string EffectOf(SkillInfo skill)
    {
        // The next level's value is added to the sum of modifiers before GainAt turns it into a
        // gain, so both figures are measured in the same way. Adding the gains instead would go
        // wrong wherever GainAt is not linear.
        float modifiers = statsManager.GetStatModifiers(skill.Name);
        string now = GainAt(modifiers);
        return skill.Next is { } next ? Say("Skill effect", now, GainAt(modifiers + next.IncValue)) : Say("Last skill effect", now);

        string GainAt(float sum)
        {
            float gain = skill.SkillType.GainAt(sum);
            // A gain of exactly zero is shown with a plus.
            return (gain < 0 ? "-" : "+") + localizationManager.SayGain(skill.SkillType, gain);
        }

        string Say(string key, params object?[] values) => localizationManager.Translate(new LocalizationManager.String(key, values));
    }

    private void Show(SkillInfo skill)
    {
        skill.Effect = EffectOf(skill);
        // False after the last level too, which is why the view is also told whether the skill is
        // complete.
        bool isAffordable = skill.Next is { } next && storageManager.SkillPoints >= next.Price;
        skillShopView.UpdateSkill(skill);
        skillShopView.UpdatePlayerInfo(new(storageManager.Lvl, storageManager.SkillPoints, isAffordable, skill.Next == null));
    }
}
