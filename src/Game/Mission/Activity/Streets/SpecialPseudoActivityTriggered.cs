using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>A street scene was disturbed and handed its people over.</summary>
public readonly record struct SpecialPseudoActivityTriggered(PseudoActivityGroup PseudoActivityGroup) : IFact;
