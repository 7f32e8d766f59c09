namespace Corvane.Games;

/// <summary>Completes a node as soon as its condition is met. Unlike quests, such nodes don't wait until the player is on the map.</summary>
public class ENodeWaitForConditionBehaviour : NodeBehaviour<ENodeCondition>
{
    Task _completion = Task.CompletedTask;

    public ENodeWaitForConditionBehaviour(ENodeCondition node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(node.AddSubscribers(new ClientProfile.ModulesSubscriber(Update)).Subscribe().Dispose);

    /// <summary>Whether the node must be started before it can produce items. If its condition is already met, it is completed instead.</summary>
    protected override bool CanStartProducer => base.CanStartProducer && !CanComplete;

    void Update()
    {
        TryIncrementQuestUpdate();
        if (!_completion.IsCompleted || !CanComplete)
            return;
        _completion = Complete();
        _completion.Forget();
    }

    async Task Complete()
    {
        // Waits for the next frame, because other listeners must first be notified of the same change, and then for other requests of the node.
        do
            await 0f;
        while (Locked);
        bool isCompleted = await TrySendCompleteRequest() != null;
        if (isCompleted)
            ExpeditionSystem.TryStartTutorial(Node, isComplete: true);
    }
}
