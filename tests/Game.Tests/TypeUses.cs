/*
 * Reads fields, signatures and the IL of methods by reflection to list the types that a type uses.
 * Of(Type) gathers them from its own members and its base; Of(MethodBase) resolves the tokens that
 * Tokens finds in the code; Parts breaks arrays and generics into plain types before duplicates
 * go.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Halyard.Game.Tests;

/// <summary>Finds the types that a type needs: those of its members, and those that its compiled methods name.</summary>
internal static class TypeUses
{
    /// <summary>
    /// Inherited members are left out, as the base type is listed itself.
    /// </summary>
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>
    /// Code values are signed shorts, and two-byte ones are negative. Through ushort, ceq becomes
    /// 0xFE01, the same key that Tokens builds.
    /// </summary>
    private static readonly Dictionary<int, OperandType> Operands = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => (int)(ushort)code.Value, code => code.OperandType);

    public static IEnumerable<Type> Of(Type type)
    {
        var members = type.GetFields(Own).Select(field => field.FieldType)
            .Concat(type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own)).SelectMany(Of));
        // Interfaces and object have no base type; OfType drops such nulls.
        return members.Append(type.BaseType).OfType<Type>().SelectMany(Parts).Distinct();
    }

    private static IEnumerable<Type?> Of(MethodBase method)
    {
        foreach (var parameter in method.GetParameters()) yield return parameter.ParameterType;
        if (method is MethodInfo { ReturnType: var result }) yield return result;
        // Abstract methods have no body to read.
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        // Tokens in generic code may speak of T and resolve only with these arguments.
        // Constructors throw when asked for generic arguments, hence the test.
        Type[] ofType = method.DeclaringType!.GetGenericArguments(), ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        foreach (int token in Tokens(code))
        {
            var member = method.Module.ResolveMember(token, ofType, ofMethod)!;
            yield return member as Type ?? member.DeclaringType;
            // In a call such as Find<X>() only the argument names X.
            if (member is MethodInfo { IsGenericMethod: true } generic)
                foreach (var argument in generic.GetGenericArguments()) yield return argument;
        }
    }

    /// <summary>The metadata tokens in a method's code.</summary>
    private static IEnumerable<int> Tokens(byte[] code)
    {
        for (int at = 0; at < code.Length;)
        {
            int value = code[at++];
            // 0xFE announces a second byte: 0xFE, 0x01 become 0xFE01.
            if (value == 0xFE) value = value << 8 | code[at++];
            var operand = Operands[value];
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineType or OperandType.InlineTok)
                yield return BitConverter.ToInt32(code, at);
            // Every operand must be skipped by its exact size, or the next byte read would be no
            // opcode. A switch holds a count and that many offsets: 3 targets take 4 + 12 = 16
            // bytes.
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    /// <summary>A type without array and reference marks, and the arguments of a generic one.</summary>
    private static IEnumerable<Type> Parts(Type type)
    {
        if (type.GetElementType() is { } element) return Parts(element);
        // Dictionary<string, List<int>> gives string, int, List<> and Dictionary<,>.
        return type.IsGenericType ? type.GetGenericArguments().SelectMany(Parts).Append(type.GetGenericTypeDefinition()) : [type];
    }
}
