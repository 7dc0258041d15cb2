using System.Reflection;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.SoftBodies;

namespace Halyard.Engine.Physics;

/// <summary>
/// Compiles the tests of two shapes against each other ahead of the first crash and the first blast. They are generic methods that pass their shapes on to more
/// of the kind, so nobody finds their arguments by looking through the program.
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
    /// <param name="onlyFull">Whether only the methods are due that no build brings along compiled.</param>
    public static void Compile(bool onlyFull)
    {
        foreach (var type in typeof(NarrowPhase).Assembly.GetTypes().Concat(typeof(SolverCode).Assembly.GetTypes()))
        {
            if (type.ContainsGenericParameters || type.Namespace == typeof(SoftBodyShape).Namespace) continue;
            foreach (var method in type.GetMethods(Declared))
            {
                if (!method.IsGenericMethodDefinition || method.IsAbstract) continue;
                if (onlyFull && !method.MethodImplementationFlags.HasFlag(MethodImplAttributes.AggressiveOptimization)) continue;
                var arguments = method.GetGenericArguments();
                if (!Array.TrueForAll(arguments, argument => argument.GetGenericParameterConstraints() is [var kind] && kind == typeof(ISupportMappable))) continue;
                foreach (var tested in Tested)
                    if (arguments.Length == 1) Compile(method, tested);
                    else
                        foreach (var met in Met) Compile(method, tested, met);
            }
        }
    }

    private static void Compile(MethodInfo method, params Type[] shapes)
    {
        try
        {
            RuntimeHelpers.PrepareMethod(method.MakeGenericMethod(shapes).MethodHandle, Array.ConvertAll(shapes, shape => shape.TypeHandle));
        }
        catch (Exception)
        {
            // Some methods are meant for other processors. Whoever calls one compiles it.
        }
    }
}
