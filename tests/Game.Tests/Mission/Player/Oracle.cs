using System.Reflection;

namespace Halyard.Game.Tests.Mission.Player;

/// <summary>Stands for a service and answers by the name of what it is asked; to all else it says nothing.</summary>
public class Oracle : DispatchProxy
{
    private Func<string, object?[], object?> answer = (_, _) => null;

    public static T Make<T>(Func<string, object?[], object?> answer) where T : class
    {
        var oracle = Create<T, Oracle>();
        ((Oracle)(object)oracle).answer = answer;
        return oracle;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        object? found = answer(method!.Name, arguments ?? []);
        return found ?? (method.ReturnType.IsValueType && method.ReturnType != typeof(void) ? Activator.CreateInstance(method.ReturnType) : null);
    }
}
