using System.Collections;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;
using Halyard.Engine.Interface;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Version;

namespace Halyard.Desktop;

/// <summary>
/// Compiles the game's methods on a worker while the player is still in the menu, so that the first crash, shot or dive costs no frame.
/// A published build is compiled ahead, all but the facts and the keys of collections, and doing it again would only take memory.
/// </summary>
internal static unsafe class Precompiler
{
    private const BindingFlags Declared
        = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Ours and the physics solver. The city's own code runs on workers.</summary>
    private static readonly string[] Assemblies = ["Halyard.Engine", "Jitter2", "Halyard.Game", "Halyard"];

    /// <summary>An assembly's own methods, then all that it uses of generic types and methods: each set of type arguments has code of its own.</summary>
    private static readonly TableIndex[] Tables = [TableIndex.MethodDef, TableIndex.TypeSpec, TableIndex.MemberRef, TableIndex.MethodSpec];

    /// <summary>Members of others' collections that are called by an interface, so that no instruction names them for ours.</summary>
    private static readonly string[] CalledWithin = ["get_Count", nameof(ICollection.CopyTo), nameof(Dictionary<,>.TryGetValue)];

    /// <summary>
    /// Generic code that is not followed: the processor's own instructions have no code, and queries have a dozen ways each, of which the game's frames take none.
    /// </summary>
    private static readonly string[] Unfollowed = ["System.Linq", "System.Runtime.Intrinsics"];

    /// <summary>Handles of the generic methods that were prepared with all that they call.</summary>
    private static readonly HashSet<nint> Followed = [];

    /// <summary>What every fact passes. Since it is called by an interface, nobody knows ahead for which kinds, and each has code of its own.</summary>
    private static readonly MethodInfo[] WayOfFacts =
    [
        typeof(FactManager).GetMethod(nameof(FactManager.SendEvent))!, typeof(GlobalFactManager).GetMethod(nameof(GlobalFactManager.SendEvent))!,
        typeof(FactReceiverCollection).GetMethod(nameof(FactReceiverCollection.ReceiveEvent))!,
    ];

    private static bool IsPublished
        => typeof(Precompiler).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Any(note => note.Key == nameof(BuildInfo.BuildPackage));

    /// <summary>
    /// Begins. Its priority is the usual one: the runtime's own locks spin, and whoever waits for one that a thread of low priority holds keeps that
    /// from running. With all cores busy the whole game would stand for ten seconds.
    /// </summary>
    public static void Start() => new Thread(Run) { IsBackground = true, Name = "Precompiler" }.Start();

    internal static void PrepareFacts()
    {
        foreach (var type in typeof(IFact).Assembly.GetTypes())
            if (type.IsValueType && type.IsAssignableTo(typeof(IFact)))
                foreach (var method in WayOfFacts) Prepare(method.MakeGenericMethod(type));
    }

    /// <summary>
    /// Compares two values of each enumeration that is the key of a collection or belongs to what a visual shows, and compiles how other values are compared. The
    /// runtime only finds that out by reflection, so that code is not in a published build, and some eight methods for each would be compiled when the first car
    /// comes, the first shot falls or the map opens.
    /// </summary>
    internal static void PrepareKeys()
    {
        HashSet<Type> keys = [];
        foreach (string name in Assemblies)
            foreach (var type in Assembly.Load(name).GetTypes())
                foreach (var field in type.GetFields(Declared))
                    if (ComparedType(field) is { IsValueType: true, IsPrimitive: false, ContainsGenericParameters: false } key) keys.Add(key);
        foreach (var key in keys)
        {
            var comparer = (IEqualityComparer)typeof(EqualityComparer<>).MakeGenericType(key).GetProperty(nameof(EqualityComparer<>.Default))!.GetValue(null)!;
            if (Nullable.GetUnderlyingType(key) is { } inner)
            {
                _ = comparer.Equals(RuntimeHelpers.GetUninitializedObject(inner), RuntimeHelpers.GetUninitializedObject(inner));
                continue;
            }
            if (!key.IsEnum)
            {
                foreach (var method in comparer.GetType().GetMethods(Declared).Concat(key.GetMethods(Declared)))
                    if (method.Name is nameof(Equals) or nameof(GetHashCode)) Prepare(method);
                continue;
            }
            object value = Enum.ToObject(key, 0);
            _ = comparer.GetHashCode(value);
            _ = comparer.Equals(value, Enum.ToObject(key, 1));
        }
    }

    /// <summary>Compiles a method without calling it; nothing happens if it is compiled already.</summary>
    internal static void Prepare(MethodBase method)
    {
        if (method is not { IsAbstract: false, ContainsGenericParameters: false, DeclaringType: { ContainsGenericParameters: false } type }) return;
        if (method.Attributes.HasFlag(MethodAttributes.PinvokeImpl) || type.IsSubclassOf(typeof(Delegate))) return;
        // The runtime prepares a virtual method only after somebody has asked for its address.
        if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
        Type[] arguments = [.. type.GetGenericArguments(), .. method.IsGenericMethod ? method.GetGenericArguments() : []];
        RuntimeHelpers.PrepareMethod(method.MethodHandle, arguments.Length == 0 ? null : Array.ConvertAll(arguments, argument => argument.TypeHandle));
    }

    /// <summary>
    /// Compiles a method, the generic ones that it calls, and so on. No table names what a collection does within, such as the steps by which
    /// it sorts, and some fifty of those would be compiled in the frame of the first crash.
    /// </summary>
    internal static void PrepareWithCalls(MethodBase first)
    {
        Prepare(first);
        var waiting = new Stack<MethodBase>(CalledMethods.Of(first));
        while (waiting.TryPop(out var method))
        {
            if (!HasOwnCode(method) || !IsNew(method)) continue;
            try
            {
                Prepare(method);
                foreach (var called in CalledMethods.Of(method)) waiting.Push(called);
                if (method.DeclaringType?.TypeInitializer is { } initializer) waiting.Push(initializer);
            }
            catch (Exception)
            {
                // The same as below.
            }
        }
    }

    /// <summary>The type of whose values the runtime makes a comparer for a field; null where it makes none.</summary>
    private static Type? ComparedType(FieldInfo field)
    {
        var type = field.FieldType;
        if (type.IsConstructedGenericType && type.GetGenericTypeDefinition() is var kind && (kind == typeof(Dictionary<,>) || kind == typeof(HashSet<>)))
            return type.GetGenericArguments()[0];
        // A visual is painted again when something of it has changed.
        return field.DeclaringType!.IsSubclassOf(typeof(Visual)) ? type.GetElementType() ?? type : null;
    }

    private static bool IsNew(MethodBase method)
    {
        lock (Followed) return Followed.Add(method.MethodHandle.Value);
    }

    /// <summary>Whether a method is compiled anew for its type arguments: values always have code of their own, and nobody else brings that of our types.</summary>
    private static bool HasOwnCode(MethodBase method)
    {
        if (method.DeclaringType is not { } type || type == typeof(Unsafe) || Unfollowed.Contains(type.Namespace)) return false;
        Type[] arguments = [.. type.GetGenericArguments(), .. method.IsGenericMethod ? method.GetGenericArguments() : []];
        return arguments.Length > 0 && !Array.Exists(arguments, argument => argument.ContainsGenericParameters)
            && (Array.Exists(arguments, argument => argument.IsValueType) || Assemblies.Contains(type.Assembly.GetName().Name));
    }

    private static void Run()
    {
        PrepareFacts();
        PrepareKeys();
        ClassReader.ReadAll();
        bool isPublished = IsPublished;
        foreach (string name in Assemblies)
        {
            var assembly = Assembly.Load(name);
            if (!assembly.TryGetRawMetadata(out byte* start, out int length)) continue;
            var metadata = new MetadataReader(start, length);
            // What is compiled in full at once never is ahead.
            foreach (var method in metadata.MethodDefinitions)
                if (metadata.GetMethodDefinition(method).ImplAttributes.HasFlag(MethodImplAttributes.AggressiveOptimization))
                    TryPrepare(assembly.ManifestModule, MetadataTokens.GetToken(method));
            if (isPublished) continue;
            foreach (var table in Tables)
                for (int row = 1; row <= metadata.GetTableRowCount(table); row++)
                    TryPrepare(assembly.ManifestModule, MetadataTokens.GetToken(MetadataTokens.Handle(table, row)));
        }
        SolverCode.Compile();
    }

    private static void TryPrepare(Module module, int token)
    {
        try
        {
            var member = module.ResolveMember(token);
            if (member is MethodBase method) PrepareWithCalls(method);
            else if (member is Type { IsConstructedGenericType: true } type)
                foreach (var inner in type.GetMembers(Declared))
                    if (inner is MethodBase own && (type.Assembly == module.Assembly || CalledWithin.Contains(own.Name))) PrepareWithCalls(own);
        }
        catch (Exception)
        {
            // Some type arguments are known only to the caller, and some methods are meant for other systems. Whoever calls one compiles it.
        }
    }
}
