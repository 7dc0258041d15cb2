/*
 * Writes small behaviour graphs as JSON into a temporary folder, reads them with the real reader
 * and runs them on a Talker. Its one action notes a word in Said, and its one decision compares a
 * word with Heard, so both the path and the order of steps can be read off afterwards. Faults
 * found while reading are gathered in a list that the tests search.
 */
using Halyard.Engine.Content;
using Halyard.Game.Mission.Behaviour;

namespace Halyard.Game.Tests.Mission.People;

public sealed class BehaviourTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly List<Faults> faults = [];

    [Fact]
    public void Actions_run_first_then_the_first_way_that_leads_anywhere_and_a_machine_is_left_by_its_exit_or_from_outside()
    {
        Write("inner", """
            { "start": "In", "always": [{ "when": ["Has word=again"], "to": "In" }],
              "states": { "In": { "do": ["Say word=$word"], "ways": [{ "when": ["Has word=done"], "to": "Exit" }] } } }
            """);
        Write("outer", """
            { "with": { "word": "plain" }, "start": "A", "always": [{ "when": ["Has word=alarm"], "to": "B", "except": ["B"] }],
              "states": {
                "A": { "do": ["Say word=a"], "ways": [{ "when": ["Has word=never"], "to": "B" }, { "when": ["!Has word=go"], "else": "Sub" }] },
                "Sub": { "machine": "inner", "exit": "A" },
                "B": { "do": ["Say word=b"] } } }
            """);
        Write("loud", """{ "like": "outer", "with": { "word": "loud" } }""");
        var talker = new Talker(Read("loud"));

        // Step by step: "" says a and stays in A; "go" says a and enters the inner machine; ""
        // says loud; "done" says loud and exits to A; "go" says a and enters again; "alarm" says
        // loud and goes to B from outside; "again" says b and stays, since that rule belongs to
        // the inner machine.
        string[] states = [.. ((string[])["", "go", "", "done", "go", "alarm", "again"]).Select(talker.Hear)];

        Assert.Empty(faults.SelectMany(file => file.All));
        Assert.Equal(["A", "In", "In", "A", "In", "B", "B"], states);
        Assert.Equal(["a", "a", "loud", "loud", "a", "loud", "b"], talker.Said);
    }

    [Theory]
    [InlineData("""{ "do": ["Sing"] }""", "\"Sing\" is no action")]
    [InlineData("""{ "do": ["Say volume=3"] }""", "no setting \"volume\"")]
    [InlineData("""{ "do": ["Say word=$what"] }""", "Nobody gives a value")]
    [InlineData("""{ "ways": [{ "to": "Nowhere" }] }""", "no state \"Nowhere\"")]
    [InlineData("""{ "ways": [{ "when": ["Has"] }] }""", "A way needs")]
    [InlineData("""{ }, "Lost": { }""", "No way leads to \"Lost\"")]
    [InlineData("""{ "machine": "graph", "exit": "A" }""", "can't hold another machine")]
    public void A_mistake_is_told_with_its_line(string state, string expected)
    {
        Write("graph", $$"""{ "start": "A",{{"\n"}}"states": { "A": {{state}} } }""");
        Read("graph");
        Assert.Contains(faults.SelectMany(file => file.All), fault => fault.Contains("graph.json(2)") && fault.Contains(expected));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The subfolders match the "talk" given to the reader. CreateDirectory accepts a folder that
    /// exists, so several graphs can be written in turn.
    /// </summary>
    private void Write(string name, string text)
        => File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "behaviour", "talk")).FullName, name + ".json"), text);

    private BehaviourGraph<Talker> Read(string name) => new BehaviourGraphReader<Talker>(new(folder), "talk", FaultsOf, context: null).Read(name);

    /// <summary>
    /// The reader asks for a collector per path; keeping them here lets a test search the faults
    /// after Read has returned.
    /// </summary>
    private Faults FaultsOf(string path)
    {
        faults.Add(new(path));
        return faults[^1];
    }

    private sealed class Talker : BehaviourRunner<Talker>
    {
        public Talker(BehaviourGraph<Talker> graph) => SetBehaviourGraph(graph);

        public List<string> Said { get; } = [];
        public string Heard { get; private set; } = "";

        public string Hear(string word)
        {
            // The word has to be set before the update, because the decisions read it during that
            // update.
            Heard = word;
            ProcessUpdate();
            return CurrentStateName;
        }
    }

    /// <summary>
    /// Graphs call this "Say", and word= fills Word.
    /// </summary>
    private sealed class SayAction : BehaviourAction<Talker>
    {
        public string Word { get; init; } = "";

        public override void DoAction(Talker runner) => runner.Said.Add(Word);
    }

    /// <summary>
    /// Graphs call this "Has". The whole word must match, and a "!" in front turns the answer
    /// round.
    /// </summary>
    private sealed class HasDecision : BehaviourDecision<Talker>
    {
        public string Word { get; init; } = "";

        public override bool GetDecision(Talker runner) => runner.Heard == Word;
    }
}
