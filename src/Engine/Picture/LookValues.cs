using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>Colours and numbers by name that belong to one renderer alone, such as a car's paint ("_ColorVar0"): no material is copied for them.</summary>
public sealed class LookValues
{
    private readonly List<(string Name, Vector4 Value)> values = [];

    public IReadOnlyList<(string Name, Vector4 Value)> All => values;

    public int Version { get; private set; }

    public Vector4? Find(string name)
    {
        foreach (var (known, value) in values)
            if (known == name) return value;
        return null;
    }

    public void Set(string name, Vector4 value)
    {
        int index = values.FindIndex(entry => entry.Name == name);
        if (index >= 0 && values[index].Value == value) return;
        if (index >= 0) values[index] = (name, value);
        else values.Add((name, value));
        Version++;
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Clear()
    {
        if (values.Count == 0) return;
        values.Clear();
        Version++;
    }
}
