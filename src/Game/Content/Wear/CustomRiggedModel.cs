/*
 * Pairs a body with the model that CustomClothesInfo.GetCustomRiggedModel returns for it.
 */
namespace Halyard.Game.Content;

public readonly record struct CustomRiggedModel(PersType PersType, string RiggedModelPrefab);
