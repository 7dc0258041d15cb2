using Halyard.Engine.Sound;

namespace Halyard.Desktop.Sound;

/// <summary>Reverberation and filters of the sound library. Without that extension of it, all sounds stay dry and open.</summary>
internal sealed unsafe class RoomEffects : IDisposable
{
    private const int Type = 0x8001, ReverbEffect = 1, BandPassFilter = 3, DirectFilter = 0x20005, SendFilter = 0x20006, None = 0;
    private const int BandPassGain = 1, BandPassLows = 2, BandPassHighs = 3, SlotEffect = 1, SlotGain = 2;
    private const int ReverbGain = 3, ReverbHighs = 4, ReverbSeconds = 5, ReverbHighSeconds = 6, FirstEchoGain = 7, TailGain = 9;

    private readonly delegate* unmanaged[Cdecl]<uint, int, int, void> setSource;
    private readonly delegate* unmanaged[Cdecl]<uint, int, int, int, int, void> setSource3;
    private readonly delegate* unmanaged[Cdecl]<uint, int, float, void> setFilter, setEffect, setSlot;
    private readonly delegate* unmanaged[Cdecl]<uint, int, int, void> setSlotEffect;
    private readonly delegate* unmanaged[Cdecl]<int, uint*, void> deleteSlots, deleteEffects, deleteFilters;
    private readonly uint slot, effect, filter;
    private float seconds = -1, reverb = -1;

    public RoomEffects(SoundDevice device)
    {
        var generate = (delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alGenAuxiliaryEffectSlots");
        if (generate == null) return;
        uint id;
        generate(1, &id);
        slot = id;
        ((delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alGenEffects"))(1, &id);
        effect = id;
        ((delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alGenFilters"))(1, &id);
        filter = id;
        setSource = (delegate* unmanaged[Cdecl]<uint, int, int, void>)device.Function("alSourcei");
        setSource3 = (delegate* unmanaged[Cdecl]<uint, int, int, int, int, void>)device.Function("alSource3i");
        setFilter = (delegate* unmanaged[Cdecl]<uint, int, float, void>)device.Function("alFilterf");
        setEffect = (delegate* unmanaged[Cdecl]<uint, int, float, void>)device.Function("alEffectf");
        setSlot = (delegate* unmanaged[Cdecl]<uint, int, float, void>)device.Function("alAuxiliaryEffectSlotf");
        setSlotEffect = (delegate* unmanaged[Cdecl]<uint, int, int, void>)device.Function("alAuxiliaryEffectSloti");
        deleteSlots = (delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alDeleteAuxiliaryEffectSlots");
        deleteEffects = (delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alDeleteEffects");
        deleteFilters = (delegate* unmanaged[Cdecl]<int, uint*, void>)device.Function("alDeleteFilters");
        ((delegate* unmanaged[Cdecl]<uint, int, int, void>)device.Function("alEffecti"))(effect, Type, ReverbEffect);
        ((delegate* unmanaged[Cdecl]<uint, int, int, void>)device.Function("alFilteri"))(filter, Type, BandPassFilter);
        setEffect(effect, ReverbGain, 1);
        setEffect(effect, ReverbHighs, 0.6f);
        setEffect(effect, ReverbHighSeconds, 0.55f);
        setEffect(effect, FirstEchoGain, 0.4f);
        // Walls give back less than they get: in a yard a shot rings, but is hardly louder than on the street.
        setEffect(effect, TailGain, 1.5f);
    }

    /// <summary>Follows the surroundings of the listener.</summary>
    public void Update(in Acoustics acoustics)
    {
        if (slot == 0) return;
        // A changed effect restarts its echoes, so small differences wait.
        if (Math.Abs(acoustics.Seconds - seconds) > 0.15f)
        {
            setEffect(effect, ReverbSeconds, Math.Clamp(seconds = acoustics.Seconds, 0.1f, 20));
            setSlotEffect(slot, SlotEffect, (int)effect);
        }
        if (acoustics.Reverb == reverb) return;
        setSlot(slot, SlotGain, Math.Clamp(reverb = acoustics.Reverb, 0, 1));
    }

    /// <summary>Sets how a voice of the sound card is filtered, and whether the room answers it.</summary>
    public void Apply(uint source, float gain, Tone tone, bool isAnswered)
    {
        if (slot == 0) return;
        bool isOpen = gain == 1 && tone == Tone.Open;
        if (!isOpen)
        {
            setFilter(filter, BandPassGain, Math.Clamp(gain, 0, 1));
            setFilter(filter, BandPassLows, Math.Clamp(tone.Lows, 0, 1));
            setFilter(filter, BandPassHighs, Math.Clamp(tone.Highs, 0, 1));
        }
        // The source copies the filter's values, so one serves all.
        setSource(source, DirectFilter, isOpen ? None : (int)filter);
        setSource3(source, SendFilter, isAnswered ? (int)slot : None, 0, isOpen ? None : (int)filter);
    }

    public void Dispose()
    {
        if (slot == 0) return;
        var (oldSlot, oldEffect, oldFilter) = (slot, effect, filter);
        deleteSlots(1, &oldSlot);
        deleteEffects(1, &oldEffect);
        deleteFilters(1, &oldFilter);
    }
}
