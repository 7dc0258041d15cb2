namespace Halyard.Game.Global.Effects;

/// <summary>
/// Identifies an effect and its instance. Callers keep one and change it between calls: the same name and number reach the same instance.
/// </summary>
public class VFXParameters(string type = VisualEffectType.None, int identifier = 0)
{
    public string Type { get; private set; } = type;
    public int Identifier { get; private set; } = identifier;

    public void Set(string type) => Type = type;

    public void Set(string type, int identifier) => (Type, Identifier) = (type, identifier);
}
