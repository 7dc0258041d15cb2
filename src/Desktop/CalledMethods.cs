using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;

namespace Halyard.Desktop;

/// <summary>Reads which methods another one calls, with all type arguments filled in, from its instructions.</summary>
internal static class CalledMethods
{
    /// <summary>The first byte of all instructions that have two.</summary>
    private const byte Long = 0xFE;

    /// <summary>All instructions by their last byte: those of one byte, then those of two.</summary>
    private static readonly OpCode[] Instructions = new OpCode[512];

    static CalledMethods()
    {
        foreach (var field in typeof(OpCodes).GetFields())
            if (field.GetValue(null) is OpCode code) Instructions[(code.Size - 1) * 256 + (byte)code.Value] = code;
    }

    /// <summary>Whatever is called by name or by an interface of a value, and what makes the static fields that are read.</summary>
    public static IEnumerable<MethodBase> Of(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } body) yield break;
        Type[] ofType = method.DeclaringType?.GetGenericArguments() ?? [], ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        Type? instance = null;
        for (int at = 0; at < body.Length;)
        {
            var code = body[at] == Long ? Instructions[256 + body[at + 1]] : Instructions[body[at]];
            at += code.Size;
            int token = at + sizeof(int) <= body.Length ? BinaryPrimitives.ReadInt32LittleEndian(body.AsSpan(at)) : 0;
            if (code.OperandType == OperandType.InlineMethod && method.Module.ResolveMethod(token, ofType, ofMethod) is { } called)
                yield return instance is { IsValueType: true } ? TargetOf(called, instance) : called;
            else if (code == OpCodes.Ldsfld && method.Module.ResolveField(token, ofType, ofMethod)?.DeclaringType?.TypeInitializer is { } initializer)
                yield return initializer;
            instance = code == OpCodes.Constrained ? method.Module.ResolveType(token, ofType, ofMethod) : null;
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * token,
                _ => 4,
            };
        }
    }

    /// <summary>The method of a value that a call by an interface reaches.</summary>
    private static MethodBase TargetOf(MethodBase called, Type instance)
    {
        if (called.DeclaringType is not { IsInterface: true } contract) return called;
        var map = instance.GetInterfaceMap(contract);
        var definition = called is MethodInfo { IsGenericMethod: true } generic ? generic.GetGenericMethodDefinition() : called;
        int index = Array.IndexOf(map.InterfaceMethods, definition);
        if (index < 0) return called;
        return called.IsGenericMethod ? map.TargetMethods[index].MakeGenericMethod(called.GetGenericArguments()) : map.TargetMethods[index];
    }
}
