namespace Halyard.Game.Content;

/// <param name="EventType">What is rewarded.</param>
/// <param name="PlayerLevelRequirement">The line counts from this level on, until another one does.</param>
/// <param name="BaseExperience">Of a hero without any level.</param>
/// <param name="AdditionalExperiencePercent">Share of it that each level adds.</param>
public readonly record struct ExperienceGainEventInfo(ExperienceGainEventType EventType, int PlayerLevelRequirement, float BaseExperience,
    float AdditionalExperiencePercent);
