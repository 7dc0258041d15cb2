using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>
/// Colours and numbers of a single renderer by name, such as a car's paint ("_ColorVar0"): no material is copied for them. <see cref="LookNames"/>
/// lists the names that shaders read.
/// </summary>
public sealed class LookValues(Action? changed = null)
{
    private readonly List<(string Name, Vector4 Value)> values = [];

    public IReadOnlyList<(string Name, Vector4 Value)> All => values;

    public Vector4? Find(string name)
    {
        foreach (var (known, value) in values)
            if (known == name) return value;
        return null;
    }

    public void Set(string name, Vector4 value)
    {
        int index = 0;
        while (index < values.Count && values[index].Name != name) index++;
        if (index == values.Count) values.Add((name, value));
        else if (values[index].Value == value) return;
        else values[index] = (name, value);
        changed?.Invoke();
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Clear()
    {
        if (values.Count == 0) return;
        values.Clear();
        changed?.Invoke();
    }
}
