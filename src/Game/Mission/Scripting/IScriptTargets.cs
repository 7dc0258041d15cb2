using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Scripting;

/// <summary>Resolves a subject's names for "aim" and "go", such as "nearest" and "mark". Of several results the nearest counts.</summary>
public interface IScriptTargets : IBean
{
    /// <summary>The name of whoever the hero is after. It is gone once that is caught or wrecked.</summary>
    const string Quarry = "quarry";

    /// <summary>Position of a named target now; null if the name means nothing to this subject. Asked in every frame, so a target may move.</summary>
    Vector3? Find(string name);
}
