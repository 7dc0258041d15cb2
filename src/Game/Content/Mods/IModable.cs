namespace Halyard.Game.Content;

/// <summary>A run-time copy of a weapon's stats, which modifications may change.</summary>
public interface IModable
{
    /// <summary>The name of the weapon's record.</summary>
    string GetName();
}

/// <summary>The stats of a gun that modifications raise.</summary>
public interface IRangedModable : IModable
{
    float Damage { get; set; }

    float FireRate { get; set; }

    float Stability { get; set; }

    int CartridgeClipSize { get; set; }

    float ReloadSpeed { get; set; }

    int CritChance { get; set; }

    float CritRate { get; set; }

    int RicochetCount { get; set; }

    int ChainShotCount { get; set; }

    ExplosionType ExplosiveBulletType { get; set; }

    int ExplosiveBulletChance { get; set; }
}
