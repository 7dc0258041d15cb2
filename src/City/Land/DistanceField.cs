namespace Halyard.City.Land;

/// <summary>Computes the distance in metres from every grid point to the nearest marked one, in two passes.</summary>
internal static class DistanceField
{
    private static readonly (int X, int Z)[] Neighbours = [(-1, 0), (0, -1), (-1, -1), (1, -1), (-2, -1), (2, -1), (-1, -2), (1, -2)];

    public static float[] To(Func<int, bool> isWanted)
    {
        const int side = HeightGrid.Side;
        var distances = new float[HeightGrid.Count];
        for (int i = 0; i < distances.Length; i++) distances[i] = isWanted(i) ? 0 : 1e6f;
        for (int z = 0; z < side; z++)
            for (int x = 0; x < side; x++)
                foreach (var (dx, dz) in Neighbours) TakeOver(distances, x, z, dx, dz);
        for (int z = side - 1; z >= 0; z--)
            for (int x = side - 1; x >= 0; x--)
                foreach (var (dx, dz) in Neighbours) TakeOver(distances, x, z, -dx, -dz);
        return distances;
    }

    private static void TakeOver(float[] distances, int x, int z, int dx, int dz)
    {
        const int side = HeightGrid.Side;
        if (x + dx < 0 || x + dx >= side || z + dz < 0 || z + dz >= side) return;
        float far = distances[(z + dz) * side + x + dx] + HeightGrid.Cell * MathF.Sqrt(dx * dx + dz * dz);
        if (far < distances[z * side + x]) distances[z * side + x] = far;
    }
}
