/*
 * Damages a copy of the content and checks that ContentCheck tells each mistake with its file and
 * line. The constructor copies the needed folders to a temporary one, and Dispose deletes it.
 * Break spoils one line of a table, and the tests then run the check over the whole folder. Others
 * compare the lists of icons and actions named in code with the content, or change a table while a
 * world is running. Line numbers and cell texts refer to the real content, so an edit there may
 * need one here.
 */
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Input;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Content;

public sealed class ContentCheckTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each has its own copy and may break it freely.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-content-").FullName;

    public ContentCheckTests()
    {
        string original = ContentFolder.Find().Root;
        string[] parts = ["records", "keys", "input", "interface", "pictures", "sounds", "animation", "models/people", "models/vehicles", "texts", "city"];
        foreach (string part in parts)
        {
            Directory.CreateDirectory(Path.Combine(folder, part));
            foreach (string file in Directory.EnumerateFiles(Path.Combine(original, part), "*", SearchOption.AllDirectories))
            {
                string copy = Path.Combine(folder, Path.GetRelativePath(original, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                // Tables and texts are copied whole. Vehicle models and pictures become empty
                // files, enough for a name to be found. Files of other kinds are left out.
                if (Path.GetExtension(file) is ".csv" or ".txt" or ".json") File.Copy(file, copy);
                else if (part is "models/vehicles" or "pictures") File.WriteAllBytes(copy, []);
            }
        }
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void One_run_names_every_mistake_with_its_line()
    {
        // All mistakes are made before the one run, which shows that a fault in one table does not
        // hide those in others. They sit in different places so that each has its own message.
        Break("records/weapons.csv", 2, "Fist,T1", "Fist,T9");
        Break("records/abilities.csv", 3, "true", "perhaps");
        Break("records/clothes.csv", 4, "Stat/StaminaRegen*1", "Stat/StaminaRegan*1");
        Break("records/packs.csv", 2, "*5", "*many");
        Break("records/stats.csv", 5, "0:", "9:");
        Break("records/prices.csv", 6, "Weapon/Melee/Machete", "Weapon/Melee/Hatchet");
        Break("records/showings.csv", 3, "Weapon/Melee/BaseballBat", "Weapon/Melee/PoliceBaton");
        Break("records/weapon-details.csv", 4, "fullCoolOffTime", "heatUpPerAttack");
        Break("records/resists.csv", 3, "0.35", "35");
        // A name has to be unique across tables too: this one already belongs to a record in
        // ammo.csv.
        Break("records/currencies.csv", 3, "Currency/Gems", "Ammo/9mm");
        Break("records/requirements.csv", 2, ",10,", ",,");
        // One comma too many moves all later cells, so the check counts the cells of the line.
        Break("records/items.csv", 2, ",3,", ",3,3,");
        Break("records/buffs.csv", 1, "statsUpgrade", "statsDowngrade");
        Break("records/vehicles.csv", 3, "vehicles/sedan_b,", "vehicles/sedan_z,");
        Break("keys/QuestName.txt", 4, "Main1/1", " Main1/1");
        Break("input/bindings.json", 7, "\"Back\"", "12");
        Break("records/weapon-mods.csv", 12, ",RangeWeaponExplosiveBulletsMod,", ",,");
        Break("records/recipes.csv", 2, ",Item/SmallMedkit,", ",,");
        Break("records/daily-tasks.csv", 3, ",Medium,", ",Easy,");
        Break("records/explosions.csv", 2, ",240,", ",1000000000,");
        Break("records/vehicle-bodies.csv", 2, " 1.58 ", " 1e30 ");
        Break("records/brawl-actions.csv", 2, "Peaceful", "Peacful");
        Break("records/experience.csv", 2, "Hero", "Hiro");
        Break("records/people.csv", 3, ",60,", ",0,");
        Break("records/melee-moves.csv", 2, ",PunchLeft,", ",PunchLaft,");
        Break("records/casino-prizes.csv", 3, "Diamond|Diamond|Diamond", "");
        Break("records/challenges.csv", 2, ",car,", ",carr,");
        string icons = Path.Combine(folder, "interface/icons.txt");
        // Takes out two icons that the code asks for by name. An icon that is not there has no
        // line, hence the 0 in the expected message.
        File.WriteAllLines(icons, File.ReadAllLines(icons).Where(line => !line.StartsWith("next ") && !line.StartsWith("padup ")));
        File.WriteAllText(Path.Combine(folder, "remote-parameters.json"), "{\n  \"RewardAdsTime\": 3");
        File.AppendAllText(Path.Combine(folder, "animation/people/at-machine.json"), "}");
        string mixing = Path.Combine(folder, "sounds/mixing.json");
        File.WriteAllText(mixing, "\n// Café\n" + File.ReadAllText(mixing), Encoding.Latin1);
        string texts = Path.Combine(folder, "texts/EnLocalizationFile.csv");
        // Renames the key of a text that a buff needs. The fault is told at the buff's record, not
        // in the file of texts.
        File.WriteAllText(texts, File.ReadAllText(texts).Replace("\nAbout Buff/Sprinter;", "\nAbout Buff/Sprint;"));
        File.WriteAllText(Path.Combine(folder, "records/old.csv"), "name,price\n");

        string[] found = [.. ContentCheck.Run(new(folder))];
        string[] expected =
        [
            "records/weapons.csv(2): weaponTier",
            "records/abilities.csv(3): isActiveAbility",
            "records/clothes.csv(4): \"Stat/StaminaRegan\"",
            "records/packs.csv(2): rewards",
            "records/stats.csv(5): valueCurve",
            "records/prices.csv(6): There is no record \"Weapon/Melee/Hatchet\"",
            "records/showings.csv(3): Weapon/Melee/PoliceBaton stands in line 2 already",
            "records/weapon-details.csv(4): Weapon/Pistol/Blaster's heatUpPerAttack stands in line 3 already",
            "records/resists.csv(3): damageResists",
            "records/currencies.csv(3): \"Ammo/9mm\" is the name of a AmmoInfo in content/records/ammo.csv(2)",
            "records/requirements.csv(2): SpecialRequirements/PlayerLevel_Grade1 needs a requiredLevel",
            "records/items.csv(2): Here are 7 cells",
            "records/buffs.csv(1): BuffInfo has no statsDowngrade",
            "records/buffs.csv(2): The text \"About Buff/Sprinter\" is missing",
            "records/vehicles.csv(3): The model \"vehicles/sedan_z\" is missing",
            "keys/QuestName.txt(4):",
            "input/bindings.json(7):",
            "input/bindings.json(0): The game needs keys for actions that have none here: Back.",
            "records/old.csv(1): Nobody reads this file",
            "records/weapon-mods.csv(12):",
            "records/recipes.csv(2): Craft/Recipes/MedKit needs a craftResultInfoName",
            "records/daily-tasks.csv(3): DailyTaskDificulty/Easy has the difficulty Easy already",
            "records/explosions.csv(2):",
            "records/vehicle-bodies.csv(2): vehicleDimensions",
            "records/brawl-actions.csv(1): There is no Brawl/PeacefulNPC",
            "records/experience.csv(1): There is no Experience/Hero",
            "records/people.csv(3): maxHealth",
            "records/melee-moves.csv(2): people/clips has no clip \"PunchLaft\"",
            "records/casino-prizes.csv(3): Prize/SlotMachine/DiamondDiamondDiamond needs a slots",
            "records/challenges.csv(2): \"carr\" is no key of Icons",
            "interface/icons.txt(0): The interface shows icons that are missing here: next, padup.",
            "remote-parameters.json(2):",
            "animation/people/at-machine.json(",
            "sounds/mixing.json(2): A letter here is not in UTF-8",
        ];
        // Each entry is only a part of a message, and further faults may be found, since one
        // mistake can cause several.
        Assert.All(expected, part => Assert.Contains(found, fault => fault.Contains(part)));
        // Only the misspelt model is missed, so the empty files made by the constructor do count
        // as models.
        Assert.Single(found, fault => fault.Contains("The model \"vehicles/"));
    }

    /// <summary>Whoever names another icon in the code adds it to the list, or the check would miss it.</summary>
    [Fact]
    public void Every_icon_that_the_code_names_is_looked_for()
    {
        // Reads the compiled game instead of its sources: the heap of user strings holds the
        // literals that its code uses.
        using var file = new PEReader(File.OpenRead(typeof(NamedIcons).Assembly.Location));
        var code = file.GetMetadataReader();
        HashSet<string> words = [];
        // Begins at 1, past the empty entry at the start of the heap, and ends when there is no
        // next handle.
        for (var next = MetadataTokens.UserStringHandle(1); !next.IsNil; next = code.GetNextHandle(next)) words.Add(code.GetUserString(next));
        var icons = File.ReadLines(Path.Combine(folder, "interface/icons.txt")).Select(line => line.Split(' ')[0]).Where(name => name != "");
        // Proves that the walk found real literals; with an empty set the next check would pass
        // without testing anything.
        Assert.Contains("padup", words);
        // What is left are icons whose names occur in the code but not in the list. A literal
        // counts whatever it is used for, so a word that happens to equal an icon's name has to be
        // listed too.
        Assert.Empty(icons.Where(words.Contains).Except(NamedIcons.All));
    }

    [Fact]
    public void Each_action_that_loses_its_keys_is_missed()
    {
        var faults = new Faults("bindings.json");
        var bindings = Bindings.Load(Path.Combine(folder, "input/bindings.json"), faults).All;
        Assert.Empty(NamedActions.FindUnbound(bindings));
        // Takes away one binding at a time and expects exactly one complaint, about the action of
        // that binding.
        Assert.All(bindings, lost => Assert.EndsWith(lost.Action, Assert.Single(NamedActions.FindUnbound([.. bindings.Except([lost])]))));
    }

    [Fact]
    public void Names_in_the_plan_of_the_city_are_checked_and_a_plan_that_can_not_be_read_is_told_alone()
    {
        string path = Path.Combine(folder, "city/city.json"), plan = File.ReadAllText(path);
        (string Old, string Wrong, string Fault)[] cases =
        [
            ("\"shape\": \"needle\"", "\"shape\": \"noodle\"", "There is no shape \"noodle\"."),
            ("\"pit\": \"The Hole\"", "\"pit\": \"A Hole\"", "There is no pit \"A Hole\"."),
            ("\"zone\": \"Lava\"", "\"zone\": \"Larva\"", "\"Larva\" is no VoidZoneInfo."),
            ("\"NPC/Mafia1\"", "\"NPC/Mafia9\"", "\"NPC/Mafia9\" is no NPCInfo."),
            ("\"kind\": \"Gym\"", "\"kind\": \"Gin\"", "There is no kind of place \"Gin\"."),
            ("\"lift\": 224", "\"lift\": 220", "Its top has to be at 250 m."),
        ];
        // Puts all wrong names into one plan. They leave the plan readable, so a single run has to
        // report each of them.
        File.WriteAllText(path, cases.Aggregate(plan, (text, wrong) => text.Replace(wrong.Old, wrong.Wrong)));
        var found = ContentCheck.Run(new(folder));
        // The line is looked up in the unspoilt plan, which works because no replacement adds or
        // removes a line break.
        Assert.All(cases, wrong => Assert.Contains($"content/city/city.json({LineOf(wrong.Old)}): {wrong.Fault}", found));

        // Cuts the first colour out of the plan, quotes included: a quote, the #, six digits and a
        // quote make 9 characters.
        string colour = plan[plan.IndexOf("\"#", StringComparison.Ordinal)..][..9];
        // An open quote, an empty colour and a height out of range each make the plan unreadable.
        // Then only this one fault may be told, as checks on a half-read plan would add misleading
        // ones.
        foreach (var (old, wrong) in ((string, string)[])[("\"shape\": \"needle\"", "\"shape\": \"needle"), (colour, "\"\""), ("\"lift\": 224", "\"lift\": 1e9")])
        {
            // Starts from the unspoilt plan each time, so the mistakes do not add up.
            File.WriteAllText(path, plan.Replace(old, wrong));
            Assert.StartsWith($"content/city/city.json({LineOf(old)}): ", Assert.Single(ContentCheck.Run(new(folder))));
        }

        // Counts the line breaks before the first place of the text and adds 1. If the text is no
        // longer in the plan, the range is invalid and throws.
        int LineOf(string text) => plan[..plan.IndexOf(text, StringComparison.Ordinal)].Count(letter => letter == '\n') + 1;
    }

    [Fact]
    public void Developers_see_a_changed_table_in_the_running_game()
    {
        using var world = new World(content: new(folder));
        // Has to be set for this test, which is about what developers may see.
        world.Commands.AreAllowed = true;
        world.Scenes.Register(new("Mission", scene =>
        {
            scene.AddObject("Context").Add<SceneContext>();
            scene.AddObject("Services").Add<DatabaseManager>();
        }));
        world.Scenes.Load("Mission", LoadMode.Alone);
        world.Run(2);
        var bat = world.Scenes.FindComponent<DatabaseManager>()!.GetInfo<ShopItemInfo>("Weapon/Melee/BaseballBat");
        int before = bat.CurrencyPrice;
        // Takes the old price from the loaded record, so only the line number and the bat's name
        // depend on the real table.
        Break("records/prices.csv", 4, $",{before},", ",12345,");
        // Moves the time of the file clearly forward, since a write soon after the copy could
        // otherwise carry a time too close to the old one to be noticed.
        File.SetLastWriteTimeUtc(Path.Combine(folder, "records/prices.csv"), DateTime.UtcNow.AddSeconds(1));
        world.Run(2);
        // Reads the same object that was fetched before the change: records are updated in place,
        // so whoever holds one sees the new price.
        Assert.Equal(12345, bat.CurrencyPrice);
        Assert.Equal(0, world.Log.Errors);
    }

    /// <summary>
    /// Counts lines from 1, as the messages do, and replaces the text wherever it stands in that
    /// line.
    /// </summary>
    private void Break(string file, int line, string old, string wrong)
    {
        string path = Path.Combine(folder, file);
        string[] lines = File.ReadAllLines(path);
        // If the real table has changed, the test stops here with the line in question instead of
        // failing later for a mistake that was never made.
        Assert.Contains(old, lines[line - 1]);
        lines[line - 1] = lines[line - 1].Replace(old, wrong);
        File.WriteAllLines(path, lines);
    }
}
