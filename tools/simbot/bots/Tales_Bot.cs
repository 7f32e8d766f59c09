/*
 * Plays one tale at a time. StartTale picks the first enabled tale that is new and allowed, but
 * only while progress is null. The other requests then work on the actions of that tale: they
 * start timed ones, complete those that are ready and update the list.
 */
namespace Source.Bot;

public sealed class Tales_Bot : BotModule<Tales>
{
    public sealed class StartTale : BotRequest<Tales.StartTale>
    {
        protected override Tales.StartTale? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.progress == null
            && TaleData.AllEnabled
                    .FirstOrDefault(tale => InstanceReadonly.GetState(tale) == TaleState.NotStarted && tale.GetRequirement().Satisfied()) is { } next
                ? new() { id = next }
                : null;
    }

    public sealed class CompleteTaleAction : BotRequest<Tales.CompleteTaleAction>
    {
        /// <summary>
        /// Without a current tale the whole chain gives null, so no request is made.
        /// </summary>
        protected override Tales.CompleteTaleAction? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.progress?.id.Actions.FirstOrDefault(action => InstanceReadonly.CanCompleteAction(action, checkRewarded: true)) is { } next
                ? new() { action = next } : null;
    }

    public sealed class UpdateActions : BotRequest<Tales.UpdateActions>
    {
        protected override Tales.UpdateActions? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.CanUpdateActions ? new() { expireActions = true } : null;
    }

    public sealed class StartTimepressAction : BotRequest<Tales.StartTimepressAction>
    {
        protected override Tales.StartTimepressAction? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.progress?.id.Actions.OfType<TimepressTaleActionData>().FirstOrDefault(CanStart) is { } next ? new() { action = next } : null;

        /// <summary>
        /// An action without progress doesn't match the pattern, so it isn't started. An action
        /// that was already started isn't started again.
        /// </summary>
        static bool CanStart(TimepressTaleActionData action) =>
            InstanceReadonly.IsActiveAndParentsRewarded(action) && InstanceReadonly.GetProgress(action) is { Started: false };
    }
}
