using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Localization;

/// <summary>The languages of the game. The numbers are saved.</summary>
[SavedAs("language")]
public enum LanguageType
{
    None = -1,
    En = 0,
    Bn = 100,
    Es = 200,
    It = 300,
    Zh = 400,
    Ko = 500,

    /// <summary>Malay in Jawi, its Arabic script.</summary>
    Ms = 600,
    De = 700,
    Nl = 800,
    Pt = 900,
    Ru = 1000,
    Tr = 1100,
    Fr = 1200,
    Ur = 1300,
    Ja = 1400,
}
