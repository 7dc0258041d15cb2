using Halyard.City.Blocks;
using Halyard.City.Look.Houses;

namespace Halyard.City.Look;

/// <summary>Models a building's close-up details on walls and roof.</summary>
/// <param name="cloth">
/// Takes awnings, canopies, balconies and hanging signs, so that they can give way to the camera; without it they are part of the house.
/// </param>
/// <param name="ledges">Takes the colliders of canopies and balconies.</param>
public sealed class BuildingTrimmer(MeshSketch sketch, ShopSigns signs, MeshSketch? cloth = null, MeshSketch? ledges = null)
{
    public void Trim(Building building)
    {
        var house = new Trimming(building, sketch, cloth ?? sketch, ledges ?? sketch, signs);
        if (!building.HasFronts)
        {
            for (int i = 0; i < building.Corners.Length; i++) new ContainerTrimmer(house, i).Trim();
            return;
        }
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (wall.Frame.Length < 0.3f) continue;
            new WallTrimmer(house, wall).Trim();
            new BalconyTrimmer(house, wall).Trim();
            new AdvertTrimmer(house, wall).Trim();
        }
        if (building.RoofHeight > 0) new PitchedRoofTrimmer(house, RoofShape.Over(building)).Trim();
        else new FlatRoofTrimmer(house).Trim();
    }
}
