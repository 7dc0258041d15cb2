using System.Reflection;
using Halyard.Engine.Content;
using Halyard.Game.Bindora;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Behaviour;

/// <summary>
/// Parses actions and decisions: the name of a class, without "Action" or "Decision" at its end if one likes, and values for its properties, as in
/// "Chase targetType=Player moveInput=0.5". The same text gives the same instance.
/// </summary>
internal sealed class BehaviourWords<TRunner>(BindoraContext? context)
{
    private const BindingFlags Settings = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    // Classes never change while the program runs.
    private static readonly Dictionary<string, Type> Actions = Kinds<BehaviourAction<TRunner>>("Action");
    private static readonly Dictionary<string, Type> Decisions = Kinds<BehaviourDecision<TRunner>>("Decision");

    private readonly Dictionary<(Type, string), ISubBean> made = [];

    public BehaviourAction<TRunner>? Action(DataValue place, string text) => (BehaviourAction<TRunner>?)Make(place, text, Actions, "action");

    public BehaviourDecision<TRunner>? Decision(DataValue place, string text)
    {
        var decision = (BehaviourDecision<TRunner>?)Make(place, text.TrimStart('!'), Decisions, "decision");
        return decision != null && (text.Length - text.TrimStart('!').Length) % 2 == 1 ? new NegatedDecision<TRunner>(decision) : decision;
    }

    private static Dictionary<string, Type> Kinds<TBase>(string ending)
    {
        var kinds = new Dictionary<string, Type>();
        foreach (var type in typeof(TRunner).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TBase)) && !type.IsAbstract))
        {
            string name = type.GetCustomAttribute<WrittenAsAttribute>()?.Name ?? type.Name;
            kinds[name] = kinds[name.EndsWith(ending, StringComparison.Ordinal) ? name[..^ending.Length] : name] = type;
        }

        return kinds;
    }

    private ISubBean? Make(DataValue place, string text, Dictionary<string, Type> kinds, string kindName)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0 || !kinds.TryGetValue(parts[0], out var type))
        {
            place.Fault($"\"{text}\" is no {kindName}.");
            return null;
        }

        if (made.TryGetValue((type, text), out var known)) return known;
        var word = (ISubBean)Activator.CreateInstance(type)!;
        try
        {
            foreach (string setting in parts.Skip(1)) Set(word, setting);
        }
        catch (FormatException error)
        {
            place.Fault($"{parts[0]}: {error.Message}");
            return null;
        }

        context?.InjectDependenciesTo(word);
        return made[(type, text)] = word;
    }

    /// <summary>Applies a setting to an action or decision; a name alone switches a flag on.</summary>
    private static void Set(object word, string setting)
    {
        string[] sides = setting.Split('=', 2);
        if (word.GetType().GetProperty(sides[0], Settings) is not { CanWrite: true } property)
            throw new FormatException($"It has no setting \"{sides[0]}\".");
        property.SetValue(word, CellReader.Read(property, sides.Length == 2 ? sides[1].Replace(',', ' ') : "true"));
    }
}
