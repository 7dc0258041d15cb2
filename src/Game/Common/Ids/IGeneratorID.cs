/*
 * Hands out ids without showing callers how they are counted.
 */
namespace Halyard.Game.Common.Ids;

public interface IGeneratorID
{
    int GetUniqueID();
}
