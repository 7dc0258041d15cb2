using System.Numerics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.UICamera;

/// <summary>The camera that draws the scenes behind menus and in the shop.</summary>
public interface IUICameraManager : IBean
{
    /// <summary>Height of the picture in degrees.</summary>
    float FieldOfView { get; set; }

    /// <summary>Metres before it within which nothing is drawn.</summary>
    float Near { get; set; }

    /// <summary>Whom it shows, before whom things give way, and the space that it keeps free.</summary>
    void Show(Followed? subject, FreeRoom? free);

    Vector3 GetCameraPosition();

    /// <summary>Degrees about x, y and z.</summary>
    Vector3 GetCameraRotation();

    Vector3 GetCameraRightDirection();

    float GetFarClipPlane();

    /// <param name="pos">Shares of the picture, and metres ahead.</param>
    Vector3 ViewportToWorldPoint(Vector3 pos);

    void SetMenuCameraState(bool state);

    void SetCameraPosition(Vector3 newPosition);

    void SetCameraRotation(Vector3 newRotation);
}
