/*
 * Moves the stories forward with two independent requests: one completes the current chapter once
 * the active story allows it, the other unlocks the module when it is still locked and needs
 * unlocking.
 */
namespace Source.Bot;

public sealed class Stories_Bot : BotModule<Stories>
{
    public sealed class CompleteChapterRequest : BotRequest<Stories.CompleteChapterRequest>
    {
        protected override Stories.CompleteChapterRequest? Setup(CorvaneRequestContext context) =>
            InstanceReadonly is { Active: true, CanCompleteCurrent: true } ? new() { chapter = InstanceReadonly.currentChapter } : null;
    }

    public sealed class UnlockRequest : BotRequest<Stories.UnlockRequest>
    {
        protected override Stories.UnlockRequest? Setup(CorvaneRequestContext context) =>
            InstanceReadonly is { IsUnlocked: false, NeedUnlock: true } ? new() : null;
    }
}
