/*
 * Lets the picture quality be chosen by index. PlainQuality maps the index onto
 * PictureQuality.Levels, writes the choice to World.Picture.Quality and then raises
 * QualityChangeEvent. It keeps no copy, so the current index is looked up anew at each call.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.StandIns;

public abstract class QualityChangeEvent : BaseEvent;

public readonly record struct QualityChangeEventParametrs;

public interface IQualityManager : IBean, IEventController<QualityChangeEvent, QualityChangeEventParametrs>
{
    int GetConfigsCount();

    int GetCurrentConfigIndex();

    bool IsConfigAvailable(int index);

    /// <summary>Of the presets that this machine may use.</summary>
    List<string> GetAvailableConfigsLocalizationKeys();

    void SetConfig(int index);
}

/// <summary>The renderer's four levels, until the program ends.</summary>
public sealed class PlainQuality : Component, IQualityManager
{
    /// <summary>
    /// Needs the order and number of PictureQuality.Levels, since one index serves both.
    /// </summary>
    private static readonly string[] Titles = ["QualityLow", "QualityMedium", "QualityHigh", "QualityBest"];

    private readonly EventController<QualityChangeEvent, QualityChangeEventParametrs> eventController = new();

    EventController<QualityChangeEvent, QualityChangeEventParametrs> IEventController<QualityChangeEvent, QualityChangeEventParametrs>.Events => eventController;

    public int GetConfigsCount() => Titles.Length;

    /// <summary>
    /// IndexOf gives -1 for a quality outside the list, which is reported as 0.
    /// </summary>
    public int GetCurrentConfigIndex() => Math.Max(0, PictureQuality.Levels.ToList().IndexOf(World.Picture.Quality));

    public bool IsConfigAvailable(int index) => index >= 0 && index < Titles.Length;

    public List<string> GetAvailableConfigsLocalizationKeys() => [.. Titles];

    /// <summary>
    /// Ask IsConfigAvailable first, as the index is not checked here. The event comes last, so that
    /// listeners already read the new quality.
    /// </summary>
    public void SetConfig(int index)
    {
        if (GetCurrentConfigIndex() == index) return;
        World.Picture.Quality = PictureQuality.Levels[index];
        eventController.RaiseEvent<QualityChangeEvent>(default);
    }
}
