/*
 * Contract for picking up the phone or cancelling an incoming call.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public interface IPlayerPhoneManager : IBean
{
    void PickupPhone();

    void CancelIncomingCall();
}
