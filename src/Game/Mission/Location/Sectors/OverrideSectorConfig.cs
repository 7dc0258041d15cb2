using Halyard.Engine;

namespace Halyard.Game.Mission.Location.Sectors;

/// <summary>Covers the ground of another grid with larger or smaller sectors.</summary>
public sealed class OverrideSectorConfig(SectorManagerConfig config, OverrideType overrideType, Box gameLocationSize, int sectorLineCount = 90,
    float sectorSize = 30)
    : SectorManagerConfig(
        gameLocationSize,
        overrideType == OverrideType.SectorSize ? (int)MathF.Ceiling(config.SectorSize * config.SectorLineCount / sectorSize) : sectorLineCount,
        overrideType == OverrideType.LineCount ? config.SectorSize * config.SectorLineCount / sectorLineCount : sectorSize);
