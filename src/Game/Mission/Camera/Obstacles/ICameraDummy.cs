using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>The volume in front of the camera, to test whether the near plane would cut into something.</summary>
public interface ICameraDummy : IBean
{
    /// <summary>Excludes an object from those that can hide somebody.</summary>
    void AddIgnoredID(int id);

    void RemoveIgnoredID(int id);

    /// <summary>Whether the target can be seen from where the dummy is.</summary>
    /// <param name="followTransform">Who is followed, and never in his own way.</param>
    /// <param name="targetPosition">The place to be seen.</param>
    /// <param name="maxOffset">How deep the camera is behind the things that hide it.</param>
    bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset);

    /// <summary>Whether the front of the camera itself touches nothing there.</summary>
    bool IsFree(Transform? followTransform, Vector3 position, Quaternion rotation);

    /// <summary>Whether the front of the picture cuts no hole into the face of a wall. From within a wall there is no face to be seen.</summary>
    bool IsWhole(Transform? followTransform, Vector3 position, Quaternion rotation);

    bool IsLineClear(Transform? followTransform, Vector3 start, Vector3 end);

    /// <summary>How many metres of a way are clear.</summary>
    float FreeWay(Transform? followTransform, Vector3 start, Vector3 way);

    /// <summary>The place nearby that has so many metres of room all round, or as many as there are.</summary>
    Vector3 KeepAway(Transform? followTransform, Vector3 place, float room);

    void SetPosture(Vector3 position, Quaternion rotation);

    CameraPosture GetPosture();

    void ChangeSize(float halfWidth, float halfHeight);

    void ChangeNearPlaneOffset(float offset);

    /// <summary>How far it reaches ahead of the camera.</summary>
    float GetSize();

    /// <summary>Which way the things face that were met last.</summary>
    Vector3 GetLastCollisionNormal();
}
