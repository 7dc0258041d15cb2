using Halyard.Game.Bindora;

namespace Halyard.Game.Content;

/// <summary>Finds the records of the content.</summary>
public interface IDatabaseManager : IBean
{
    /// <summary>The record of that name; throws if there is none or it is of another kind.</summary>
    T GetInfo<T>(string name) where T : class, IInfo;

    T GetInfo<T>(Key<T> key) where T : class, IInfo;

    /// <summary>The record of a name from outside the content, such as a saved one; null where there is none of that kind.</summary>
    T? FindInfo<T>(string name) where T : class, IInfo;

    /// <summary>All records of a kind, in the order of the content. Allocates a list, so don't call it in every frame.</summary>
    IReadOnlyList<T> GetAllInfoByType<T>() where T : class, IInfo;

    IReadOnlyList<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo;
}
