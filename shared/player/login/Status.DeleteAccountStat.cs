using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Reports to analytics what the player did in the dialog for deleting the account. Deletes nothing.</summary>
    public sealed class DeleteAccountStat : AsyncRequest
    {
        /// <summary>The name of the step that the player has reached in the dialog.</summary>
        public string? step;

        /// <summary>The player's answer at this step, such as "cancel", or "none".</summary>
        public string? result;

        /// <summary>The number of the step, starting with 1.</summary>
        public int id;

        protected override async Task Process(Status status)
        {
            var accounts = SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();
            var tokens = await accounts.GetTokens(Profile.current!.id!);
            AnalyticsEvent.DeleteProfile(step, result, id, status.innerId, tokens).ServerTrack();
        }
    }
}
