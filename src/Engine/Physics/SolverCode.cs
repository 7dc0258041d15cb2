using System.Reflection;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics.Constraints;
using Jitter2.SoftBodies;

namespace Halyard.Engine.Physics;

/// <summary>
/// Compiles the tests of two shapes against each other, and what joints inherit, ahead of the first crash and the first blast. Those tests are generic methods that
/// pass their shapes on to more of the kind, so nobody finds their arguments by looking through the program, and a published build lacks some of them, too.
/// </summary>
public static class SolverCode
{
    private const BindingFlags Declared
        = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The shapes of bodies, and those with which the world is searched.</summary>
    private static readonly Type[] Tested =
    [
        typeof(RigidBodyShape), typeof(SupportPrimitives.Point), typeof(SupportPrimitives.Sphere), typeof(SupportPrimitives.Box), typeof(SupportPrimitives.Capsule),
    ];

    /// <summary>What they are tested against: bodies, and the ground below them.</summary>
    private static readonly Type[] Met = [typeof(RigidBodyShape), typeof(TriangleColumn)];

    /// <summary>Any thread may do so.</summary>
    public static void Compile()
    {
        foreach (var type in typeof(NarrowPhase).Assembly.GetTypes().Concat(typeof(SolverCode).Assembly.GetTypes()))
        {
            if (type.ContainsGenericParameters || type.Namespace == typeof(SoftBodyShape).Namespace) continue;
            if (type.BaseType is { IsConstructedGenericType: true, Namespace: { } owner } kind && owner == typeof(Constraint).Namespace)
                foreach (var method in kind.GetMethods(Declared)) Compile(method, kind.GenericTypeArguments);
            foreach (var method in type.GetMethods(Declared))
            {
                if (!method.IsGenericMethodDefinition || method.IsAbstract) continue;
                var arguments = method.GetGenericArguments();
                if (!Array.TrueForAll(arguments, argument => argument.GetGenericParameterConstraints() is [var kind] && kind == typeof(ISupportMappable))) continue;
                foreach (var tested in Tested)
                    if (arguments.Length == 1) Compile(method, tested);
                    else
                        foreach (var met in Met) Compile(method, tested, met);
            }
        }
    }

    /// <param name="method">One that has type arguments itself, or belongs to a type that has them.</param>
    /// <param name="arguments">These arguments.</param>
    private static void Compile(MethodInfo method, params Type[] arguments)
    {
        if (method.IsAbstract) return;
        try
        {
            if (method.IsGenericMethodDefinition) method = method.MakeGenericMethod(arguments);
            // The runtime prepares a virtual method only after somebody has asked for its address.
            if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle, Array.ConvertAll(arguments, argument => argument.TypeHandle));
        }
        catch (Exception)
        {
            // Some methods are meant for other processors. Whoever calls one compiles it.
        }
    }
}
