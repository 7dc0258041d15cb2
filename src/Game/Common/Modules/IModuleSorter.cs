using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Modules;

public interface IModuleSorter : IBean
{
    /// <summary>The module of a manager that can do T; none where it has no such module.</summary>
    T? GetModule<T>(IModularEntityManager modularEntityManager) where T : class;
}
