namespace Halyard.Game.Global.Interface.News;

/// <summary>The new features of a version.</summary>
public sealed record NewFeaturesData(string RelevantGameVersion, IReadOnlyList<FeatureInfo> FeatureInfos);
