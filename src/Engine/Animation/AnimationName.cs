namespace Halyard.Engine.Animation;

/// <summary>Turns the names of parameters, states and tags into numbers, so that code which runs every frame compares no texts.</summary>
public static class AnimationName
{
    /// <summary>The same on every machine and in every run. Letters' case counts.</summary>
    public static int Hash(string name)
    {
        // FNV-1a: short, and without equal results among the few hundred names of a game.
        uint hash = 2166136261;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }
}
