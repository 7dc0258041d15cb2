/*
 * Reads the city's plan as raw data and looks up each name it checks where that name has to be
 * defined: in the plan's own tables, in enums, in the catalogue or among the quest ids. Run makes
 * one instance and lets it go over kinds, sites and records. An unknown name becomes a fault on
 * the value that holds it. CityScene builds from the same plan and relies on several of these
 * rules.
 */
using Halyard.City.Look;
using Halyard.City.Storage;
using Halyard.Engine.Content;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Things.Properties;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Checks the names in the city's plan: those of its own kinds and pits, and of the game's records and quests.</summary>
internal sealed class CityPlanCheck
{
    /// <summary>The kinds of places that neither the map nor a mission's start knows. Of "Shop/Cars" the first word counts.</summary>
    private static readonly string[] OtherPlaces = ["MetroStation", "Person", "Property", "Quest", "Race", "Shop", "Turret"];

    private readonly DataValue plan;
    private readonly Catalogue catalogue;

    private CityPlanCheck(ContentAudit audit)
        => (plan, catalogue) = (DataValue.Read(audit.Content.PathOf(CityStore.PlanFile), audit.FaultsOf(CityStore.PlanFile)), audit.Catalogue);

    public static void Run(ContentAudit audit)
    {
        var check = new CityPlanCheck(audit);
        check.CheckPlan();
        check.CheckSites(QuestBook.IdsIn(audit.Content));
        check.CheckRecords();
    }

    private void CheckPlan()
    {
        var (roads, blocks) = (KeysOf("roads"), KeysOf("kinds"));
        foreach (var street in ItemsOf("streets")) Expect(street.Get("kind"), roads, "kind of road");
        foreach (var place in ItemsOf("quarters").Concat(ItemsOf("blocks"))) Expect(place.Get("kind"), blocks, "kind of block");
        // A new kind of place has to be in one of these three lists, or each place of that kind is
        // reported.
        string[] places = [.. OtherPlaces, .. Enum.GetNames<PlaceType>(), .. CityPlaces.MarkedKinds];
        foreach (var kind in ItemsOf("places").Select(place => place.Get("kind")))
            if (!places.Contains(kind.Text().Split('/')[0])) kind.Fault($"There is no kind of place \"{kind.Text()}\".");
    }

    private void CheckSites(IEnumerable<string> quests)
    {
        var (shapes, pits, ids) = (CityStructures.Shapes.ToHashSet(), ItemsOf("pits").Select(pit => pit.Get("name").Text()).ToHashSet(), quests.ToHashSet());
        HashSet<string> names = [];
        foreach (var site in ItemsOf("sites"))
        {
            // Add returns false for a name already in the set, so the later of two sites gets the
            // fault.
            if (!names.Add(site.Get("name").Text())) site.Fault($"The name \"{site.Get("name").Text()}\" is taken.");
            Expect(site.Get("shape"), shapes, "shape");
            // Find gives null for a site without a pit, and Expect lets null pass.
            Expect(site.Find("pit"), pits, "pit");
            if (site.Find("hazard") is { } hazard) catalogue.Expect<VoidZoneInfo>(hazard.Get("zone"));
            if (site.Find("aloft") is not { } aloft) continue;
            foreach (string change in (string[])["shows", "holds", "moors", "opens"]) Expect(aloft.Get(change), ids, "quest");
            // Compared exactly, with a missing lift taken as 0: a lift of 10 and a third size of
            // 30 make a top of 40. CityScene takes the floor plan of the hill at this same height.
            if (site.Number("lift", 0) + site.Get("size").Items[2].Number() != MissingHill.Height) site.Fault($"Its top has to be at {MissingHill.Height} m.");
        }
    }

    private void CheckRecords()
    {
        var sides = Enum.GetNames<FractionType>().ToHashSet();
        foreach (var ground in ItemsOf("guarded"))
        {
            // CityScene.BoundsOf turns this name into the enum with Enum.Parse, which throws on an
            // unknown one.
            Expect(ground.Get("fraction"), sides, "fraction");
            foreach (var guard in ground.Get("guards").Items) catalogue.Expect<NPCInfo>(guard);
        }
        foreach (var place in ItemsOf("places"))
            if (place.Find("property") is { } property) catalogue.Expect<PropertyRecord>(property);
        foreach (var vehicle in ItemsOf("vehicles")) catalogue.Expect<VehicleInfo>(vehicle.Get("key"));
        foreach (var (_, thing) in plan.Get("things").Fields)
            if (thing.Find("prop") is { } prop) catalogue.Expect<PDOInfo>(prop);
    }

    private IReadOnlyList<DataValue> ItemsOf(string list) => plan.Get(list).Items;

    private HashSet<string> KeysOf(string table) => [.. plan.Get(table).Fields.Select(row => row.Name)];

    private static void Expect(DataValue? name, HashSet<string> known, string what)
    {
        // Only text is compared, and case counts. A name that is absent or of another type passes
        // here.
        if (name is { IsText: true } && !known.Contains(name.Text())) name.Fault($"There is no {what} \"{name.Text()}\".");
    }
}
