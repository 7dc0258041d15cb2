/*
 * Builds the dump in three passes over one StringBuilder: the singletons, then each prototype copy
 * in use with its own beans, then those copies as a tree of masters and slaves. It only reads the
 * context, so the text shows the state at the moment of the call.
 */
using System.Text;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>Writes a list of all beans that a context knows, for debugging.</summary>
internal static class ContextDump
{
    public static string Of(BaseBindoraContext context)
    {
        var text = new StringBuilder("Singletons: \n");
        AddBeans(text, context.SingletonContext, "\t");
        text.Append("Prototypes: \n");
        foreach (var copy in context.Prototypes.InUse)
        {
            text.Append($"\t{copy.Object} (id = {copy.Object.Id}),: \n");
            AddBeans(text, copy.LocalContext, "\t \t");
        }
        text.Append("Context tree: \n");
        foreach (var copy in context.Prototypes.InUse)
            if (copy.Master == null) AddTree(text, copy, 1);
        return text.ToString();
    }

    /// <summary>
    /// A bean stands under each type it is registered for, so the same id may come up several
    /// times.
    /// </summary>
    private static void AddBeans(StringBuilder text, MultiMap<Type, IBean> beans, string indent)
    {
        foreach (var type in beans.Keys)
        {
            text.Append($"{indent}{type.FullName}: \n");
            foreach (var bean in beans.ValuesByKey(type)) text.Append($"{indent} \t{bean} (id = {((Component)bean).Id}),\n");
        }
    }

    /// <summary>
    /// Depth is the number of tabs: a copy without master gets one, its slaves two.
    /// </summary>
    private static void AddTree(StringBuilder text, PrototypeCopy copy, int depth)
    {
        text.Append('\t', depth).Append($"{copy.Object} (id = {copy.Object.Id}),\n");
        foreach (var slave in copy.Slaves) AddTree(text, slave, depth + 1);
    }
}
