using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// Finds out ahead, by reflection, which fields and callbacks the classes of the engine and the game have. Else the first car of a kind, or the first blast,
/// waits for that.
/// </summary>
public static class ClassReader
{
    /// <summary>Reads all classes. Any thread may do so.</summary>
    public static void ReadAll()
    {
        foreach (var type in typeof(Component).Assembly.GetTypes().Concat(typeof(ClassReader).Assembly.GetTypes()))
        {
            if (!type.IsClass || type.IsAbstract || type.ContainsGenericParameters) continue;
            bool isComponent = type.IsSubclassOf(typeof(Component));
            if (isComponent) CallbackFinder.Of(type);
            if (isComponent || type.IsAssignableTo(typeof(IBean)) || type.IsAssignableTo(typeof(ISubBean))) BeanClass.Of(type);
        }
    }
}
