using System.Collections.Concurrent;
using System.Reflection;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>Reflection data of a bean's class. It is read once, so taking a prototype costs no search through its fields.</summary>
internal sealed class BeanClass
{
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // Markers and hooks say nothing about what a bean is, so nobody can ask for them.
    private static readonly HashSet<Type> IgnoredTypes =
        [typeof(Component), typeof(IBean), typeof(IPostResolved), typeof(IPreReturned), typeof(IKnowALoss)];

    // Classes never change while the program runs, so all worlds share what was found out about them.
    private static readonly ConcurrentDictionary<Type, BeanClass> Known = new();

    private BeanClass(Type type)
    {
        BeanTypes = ReadBeanTypes(type);
        Fields = ReadFields(type);
        IsSingleton = type.IsDefined(typeof(SingletonAttribute), inherit: false);
        Dependencies = type.GetCustomAttribute<PostResolveDependencyAttribute>()?.Dependencies;
    }

    /// <summary>Types under which its beans are registered: first interfaces, then the class and its bases.</summary>
    public IReadOnlyList<Type> BeanTypes { get; }

    /// <summary>Injected fields, including those of base classes.</summary>
    public InjectedField[] Fields { get; }

    public bool IsSingleton { get; }
    public IReadOnlyList<Type>? Dependencies { get; }

    public static BeanClass Of(Type type) => Known.GetOrAdd(type, static type => new(type));

    public static BeanClass Of(object bean) => Of(bean.GetType());

    private static List<Type> ReadBeanTypes(Type type)
    {
        var types = new List<Type>();
        foreach (var face in type.GetInterfaces())
            if (face.IsAssignableTo(typeof(IBean)) && !IgnoredTypes.Contains(face)) types.Add(face);
        for (var level = type; level != null && level.IsAssignableTo(typeof(IBean)) && !IgnoredTypes.Contains(level); level = level.BaseType)
            types.Add(level);
        return types;
    }

    private static InjectedField[] ReadFields(Type type)
    {
        var fields = new List<InjectedField>();
        for (var level = type; level != null; level = level.BaseType)
            foreach (var field in level.GetFields(OwnFields))
                if (field.IsDefined(typeof(InjectAttribute))) fields.Add(new(field));
        return [.. fields];
    }
}
