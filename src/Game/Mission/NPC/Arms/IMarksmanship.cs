using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>What others need to know of those who fire at the hero.</summary>
public interface IMarksmanship : IBean
{
    /// <summary>Whether he only stands before police who no longer mean to arrest him, on foot, however their blows push him about.</summary>
    bool IsEasyPrey { get; }
}
