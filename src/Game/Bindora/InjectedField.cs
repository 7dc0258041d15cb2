using System.Reflection;

namespace Halyard.Game.Bindora;

/// <summary>A field that the container fills.</summary>
internal sealed class InjectedField
{
    private readonly FieldInfo field;

    public InjectedField(FieldInfo field)
    {
        this.field = field;
        var type = field.FieldType;
        var generic = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        bool isList = generic == typeof(IList<>) || generic == typeof(ICollection<>);
        WantsAll = type.IsArray || isList;
        BeanType = type.IsArray ? type.GetElementType()! : isList ? type.GetGenericArguments()[0] : type;
    }

    public Type BeanType { get; }

    /// <summary>Whether it takes every bean of the type, not only the nearest.</summary>
    public bool WantsAll { get; }

    // PERF: the runtime keeps a direct accessor in the field description. Compiling setters would save some 10 ns a field
    // and cost a third of a millisecond for each class at start-up, where most are used once.
    public void Set(object owner, object? value) => field.SetValue(owner, value);

    public void SetAll(object owner, List<IBean> beans)
    {
        var array = Array.CreateInstance(BeanType, beans.Count);
        ((System.Collections.ICollection)beans).CopyTo(array, 0);
        Set(owner, array);
    }

    public override string ToString() => $"{field.DeclaringType!.FullName}.{field.Name}";
}
