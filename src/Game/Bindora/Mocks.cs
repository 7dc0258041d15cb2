using System.Reflection;

namespace Halyard.Game.Bindora;

/// <summary>
/// Replaces beans that a scene lacks, so that a test needs only the part of the game that it is about. Those added by hand take precedence; in a
/// context with <see cref="BaseBindoraContext.IsTestContext"/> the rest are generated: they do nothing.
/// </summary>
public sealed class Mocks
{
    private readonly MultiMap<Type, IBean> mocksMap = new();

    public void Add<T>(T bean) where T : class, IBean => mocksMap.Add(typeof(T), bean);

    internal IReadOnlyList<IBean> ValuesByKey(Type type) => mocksMap.ValuesByKey(type);

    internal IBean? GetMock(Type type)
    {
        if (mocksMap.TryGetValue(type, out var known)) return known;
        if (!type.IsInterface || !type.IsAssignableTo(typeof(IBean))) return null;
        var made = (IBean)DispatchProxy.Create(type, typeof(NoAnswers));
        mocksMap.Add(type, made);
        return made;
    }

    /// <summary>A generated mock that returns the default of every call's type.</summary>
    public class NoAnswers : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
            => targetMethod!.ReturnType is { IsValueType: true } type && type != typeof(void) ? Activator.CreateInstance(type) : null;
    }
}
