/*
 * Answers the questions about robots for a game without them: no id is a transformer, commands do
 * nothing, and both ways to spawn return RuntimeIDUtils.UndefinedID.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Boss;

public sealed class NoRobots : Component, IStandIn, ITransformerManager
{
    public bool IsTransformer(int id) => false;

    public void MakeSmart(int id) { }

    public bool CanTransformationToVehicle(int id) => false;

    public void BeginTransformationToVehicle(int id) { }

    public int SpawnTransformRobot(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot, NPCBehaviourType? behaviour) => RuntimeIDUtils.UndefinedID;

    public int SpawnTransformVehicle(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot) => RuntimeIDUtils.UndefinedID;

    /// <summary>
    /// Null is an ordinary answer here, so whoever aims at a robot has to be ready for it.
    /// </summary>
    public Transform? GetTargetTransform(int id) => null;

    public void ForcedRemoveObjectById(int id) { }
}
