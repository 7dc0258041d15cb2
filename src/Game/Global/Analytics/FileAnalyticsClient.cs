/*
 * Appends analytics calls as lines of text to a file in the preferences folder. The public methods
 * only format their line; Write then checks consent, takes the lock and adds the UTC time. Consent
 * is read anew for each line, so a change counts from the next call on.
 */
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Consent;

namespace Halyard.Game.Global.Analytics;

/// <summary>The local analytics service: writes a line for each call to a file beside the saved game, if the player has agreed to that.</summary>
public sealed class FileAnalyticsClient : Component, IAnalyticsClient
{
    public const string FileName = "analytics.txt";

    private readonly Lock gate = new();

    [Inject] private ISharedPreferencesManager consent = null!;
    private bool hasFailed;

    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters)
        => Write($"event {name}" + string.Concat(parameters.Select(pair => string.Create(CultureInfo.InvariantCulture, $" {pair.Key}={pair.Value}"))));

    public void SetUserProperty(string name, string value) => Write($"property {name}={value}");

    public void SetUserId(string id) => Write($"user {id}");

    private void Write(string line)
    {
        // For a European user only the storage purpose decides; the accepted policy counts for the
        // others.
        bool isAllowed = World.Preferences.GetBool(PrivacyPolicyKeysContainer.EuropeanUserKey)
            ? consent.GetPurposeConsent(ConsentRecord.StoragePurpose)
            : World.Preferences.GetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey);
        // Without consent or a folder the line is dropped, not kept for later.
        if (!isAllowed || World.Preferences.Folder is not { } folder) return;
        // Keeps lines from several threads apart and guards hasFailed.
        lock (gate)
        {
            try
            {
                if (!hasFailed) File.AppendAllText(Path.Combine(folder, FileName), $"{World.Calendar.GetUtcNow():u} {line}\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // One failed write ends writing for the life of this component, so the warning is
                // not repeated for later events.
                hasFailed = true;
                World.Log.Warn("Analytics can't be written down.", error);
            }
        }
    }
}
