/*
 * Declares the weapon-levels table, whose entries add nothing to ContentInfo.
 */
namespace Halyard.Game.Content;

[Database("weapon-levels", "WeaponProgressionCurves")]
public sealed class WeaponProgressionCurveInfo : ContentInfo;
