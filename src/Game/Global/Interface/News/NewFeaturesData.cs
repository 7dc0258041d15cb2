namespace Halyard.Game.Global.Interface.News;

/// <summary>What is new in a version.</summary>
public sealed record NewFeaturesData(string RelevantGameVersion, IReadOnlyList<FeatureInfo> FeatureInfos);
