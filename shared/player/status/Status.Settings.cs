/*
 * Stores the player's settings in Status through small requests. Each overwrites its own values
 * with what it carries, except that the advertising id goes through SetAdvertisingId.
 */
namespace Corvane.Modules;

public sealed partial class Status
{
    public sealed class UpdateSettings : Request
    {
        public string? langISO;

        protected override void Process(Status status)
        {
            // Must be read before the assignment, because the event reports both the old and the
            // new language.
            string? before = status.langISO;
            status.langISO = langISO;
            AnalyticsEvent.LanguageChange(before, langISO).ServerTrack();
        }
    }

    public sealed class UpdateCashConfirmSettings : Request
    {
        public bool cashSpendConfirm;

        protected override void Process(Status status) => status.cashSpendConfirm = cashSpendConfirm;
    }

    public sealed class UpdateSoundSettings : Request
    {
        /// <summary>
        /// Both flags are saved together, so a request that sets only musicOff also resets soundOff
        /// to false.
        /// </summary>
        public bool musicOff;
        public bool soundOff;

        protected override void Process(Status status)
        {
            status.musicOff = musicOff;
            status.soundOff = soundOff;
        }
    }

    /// <summary>Saves the device's advertising id. An empty id keeps the previous one.</summary>
    public sealed class UpdateAdvertisingId : Request
    {
        public string? advId;

        protected override void Process(Status status) => status.SetAdvertisingId(advId);
    }
}
