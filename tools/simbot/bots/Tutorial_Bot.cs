/*
 * Takes each tutorial from Unseen through InProgress with two requests that share one search. Both
 * have the highest possible simulationPriority, so that tutorials don't wait behind ordinary
 * actions.
 */
namespace Source.Bot;

/// <summary>Starts and immediately completes all tutorials.</summary>
public sealed class Tutorial_Bot : BotModule<Tutorial>
{
    static readonly TutorialId[] Ids = Enum.GetValues<TutorialId>();

    public sealed class Start : BotRequest<Tutorial.Start>
    {
        public override int simulationPriority => int.MaxValue;

        protected override Tutorial.Start? Setup(CorvaneRequestContext context) => Find(TutorialState.Unseen) is { } id ? new() { id = id } : null;
    }

    public sealed class Complete : BotRequest<Tutorial.Complete>
    {
        public override int simulationPriority => int.MaxValue;

        protected override Tutorial.Complete? Setup(CorvaneRequestContext context) => Find(TutorialState.InProgress) is { } id ? new() { id = id } : null;
    }

    /// <summary>
    /// Returns the first id in this state, in the order of Ids. The result is nullable because the
    /// enum's default could itself be a valid id.
    /// </summary>
    static TutorialId? Find(TutorialState state)
    {
        foreach (var id in Ids)
            if (InstanceReadonly.GetState(id) == state)
                return id;
        return null;
    }
}
