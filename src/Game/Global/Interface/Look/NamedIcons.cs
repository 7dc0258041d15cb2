/*
 * Holds icon names in one list and lets a content audit compare them with the keys of the icon
 * table, so that a name without an icon is reported as a fault. Check sees only what All contains,
 * so a name that code newly uses has to be added there as well.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>The icons that code names, beside those of records and quests.</summary>
internal static class NamedIcons
{
    /// <summary>
    /// The null separator splits at white space, line breaks included, and empty entries are
    /// dropped, so the words can be wrapped anywhere.
    /// </summary>
    public static readonly string[] All =
        ("""
        ammo anchor arena armour back balloon bat beacon boat breath calendar car casino check chest climb clock close clothes club crown damage die
        down dumbbell enemy exit eye firerate fist flag flame flower friend gamepad gem gift grenade hat health helicopter hit home hook horseshoe
        info jetpack key keyboard kick knot laser launcher lemon lemonleaf lift list lock lozenge machinegun magazine magnet map mask medkit metro
        minus money motorbike mouse mouseleft mouseleftkey mouseright mouserightkey next north paddown padeast padleft padnorth padright padsouth
        padup padwest paint parachute parcel parts pause phone pin pistol plane play player plum plumleaf plus poison police property quest race radio
        raygun repair restart rifle robot screen seven shop shotgun skateboard skill slots smg sound spade speech stamina star statistics stickleft
        stickright stomp submarine tank target ticket trophy up warning weight wheel
        """).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    public static void Check(ContentAudit audit)
    {
        string[] missing = [.. All.Where(name => !audit.Catalogue.Keys.Has(KeyLists.Icons, name))];
        // One fault lists all missing names together; with none missing, nothing is added.
        if (missing.Length > 0) audit.FaultsOf("interface/icons.txt").Add(0, $"The interface shows icons that are missing here: {string.Join(", ", missing)}.");
    }
}
