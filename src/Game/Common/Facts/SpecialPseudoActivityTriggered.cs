using Halyard.Game.Mission.Activity;

namespace Halyard.Game.Common.Facts;

/// <summary>A small street scene turned serious and handed its people over.</summary>
public readonly record struct SpecialPseudoActivityTriggered(PseudoActivityGroup PseudoActivityGroup) : IFact;
