using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Modules;

public interface IModuleSorter : IBean
{
    /// <summary>The module of a manager that implements T, or null.</summary>
    T? GetModule<T>(IModularEntityManager modularEntityManager) where T : class;
}
