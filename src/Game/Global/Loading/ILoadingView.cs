using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Loading;

/// <summary>The view of the loading screen. Its texts are translated; empty ones are not shown.</summary>
public interface ILoadingView : IBean
{
    void Open();

    void Close();

    void SetHint(string text);

    /// <param name="percent">0 to 100.</param>
    void SetLoadingPercent(int percent);

    void SetContent(string itemName, string itemDescription);
}
