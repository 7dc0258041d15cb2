namespace Halyard.Game.Global.Effects;

/// <summary>
/// Identifies an effect and its instance. Callers keep one and change it between calls: the same name and number reach the same instance.
/// </summary>
public class VFXParameters(string type = VisualEffectType.None, int identificator = 0)
{
    public string Type { get; private set; } = type;
    public int Identificator { get; private set; } = identificator;

    public void Set(string type) => Type = type;

    public void Set(string type, int identificator) => (Type, Identificator) = (type, identificator);
}
