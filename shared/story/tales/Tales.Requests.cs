namespace Corvane.Modules;

// Requests that start a tale and advance it. Those that only concern timed actions are in Tales.TimedRequests.cs.
public sealed partial class Tales
{
    /// <summary>Starts a tale, if no other one is running: gives the player its first items, and makes its first actions available.</summary>
    public sealed class StartTale : Request<Inventory.RewardsResponse>
    {
        /// <summary>The tale to start.</summary>
        public TaleData? id;

        protected override void Process(Tales module, Inventory.RewardsResponse response)
        {
            if (id is not { enabled: true } || id.GetRequirement() is not null)
                Fail($"Tale {id} has requirements");
            if (module.GetState(id) != TaleState.NotStarted)
                Fail($"Tale {id} already started");
            if (module.progress is { } other)
                Fail($"Other tale {other.id} in progress");
            module.progress = new() { id = id };
            Inventory.Instance.Award(id.startTaleReward, checkStorage: false, new(TransactionSource.TaleStart, id.itemId));
            foreach (var action in id.Actions.Where(action => action.IsRoot))
                module.progress.AddAction(action, completed: false);
        }
    }

    /// <summary>Pays for an action and completes it. Its reward items follow with <see cref="UpdateActions"/>.</summary>
    public sealed class CompleteTaleAction : Request<Inventory.RewardsResponse>
    {
        public TaleActionData? action;

        /// <summary>Whether the player answered the action's question with yes. Ignored if the action has no question.</summary>
        public bool choiceResult;

        protected override void Process(Tales module, Inventory.RewardsResponse response)
        {
            var record = module.GetAvailable(action);
            if (record.actionData.GetRequirement() is not null)
                Fail($"{Describe(action)} has requirements");
            if (record is { IsTimepressing: true, Started: false })
                Fail($"{Describe(action)} is not started");
            var cost = record.Cost;
            if (cost is null)
                Fail($"{Describe(action)} cost is not set");

            var info = CreateInfo(TransactionSource.TaleActionComplete);
            Inventory.Instance.Spend(cost, info);
            Inventory.Instance.Award(record.actionData.extraReward, checkStorage: false, info);
            if (choiceResult && action is DefaultTaleActionData { choiceEnabled: true, choiceData: { } choice })
                AnswerYes(record, choice);
            AnalyticsEvent.TaleQuestComplete(record.actionData).ServerTrack();
            if (record.IsTimepressing)
                AnalyticsEvent.TaleTimedOrderComplete(record).ServerTrack();
            record.Complete();
            Continue(module, record.actionData);
        }

        void AnswerYes(TaleActionProgress record, DefaultTaleActionData.ChoiceData choice)
        {
            Inventory.Instance.Spend(choice.cost, CreateInfo(TransactionSource.TaleActionChoice));
            Inventory.Instance.Award(choice.reward, checkStorage: false, CreateInfo(TransactionSource.TaleActionReward));
            record.choiceResult = true;
        }

        /// <summary>Unlocks the next actions, or completes the tale if this was the last one.</summary>
        static void Continue(Tales module, TaleActionData done)
        {
            var tale = module.progress!;
            if (!tale.CanComplete)
            {
                tale.UnlockChildren(done);
                return;
            }
            module.CompleteTale(new(TransactionSource.TaleComplete, tale.id.itemId));
            AnalyticsEvent.TaleChapterComplete(tale.id).ServerTrack();
        }

        TransactionInfo CreateInfo(TransactionSource source) => new(source, action!);
    }

    /// <summary>Gives the player all rewards that are due, and sets the deadlines of new timed actions. Sent when the tale's screen can show them.</summary>
    public sealed class UpdateActions : Request<UpdateActions.TaleResponse>
    {
        /// <summary>Whether to end the timed actions whose time is over.</summary>
        public bool expireActions;

        protected override void Process(Tales module, TaleResponse response)
        {
            var tale = module.GetActive();
            // Must come before SetIgnoreExtraTime, after which actions expire even if some of their extra time is left.
            if (expireActions)
                response.expiredActions = tale.CompleteExpiredActions();
            tale.SetIgnoreExtraTime();
            // The reward items of the actions count for the chests, and both decide whether the player needs a last chance.
            response.rewardedActions = tale.ClaimActionRewards();
            tale.ClaimRewards(new(TransactionSource.TaleProgress, tale.id.itemId), openChest: false);
            tale.UpdateLastChance();
            // Until this tutorial has explained the deadlines, they are only set when the player accepts a timed action.
            if (Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTimepress))
                tale.SetActionsExpiration();
        }

        public sealed class TaleResponse : Response
        {
            public List<TaleActionData> rewardedActions = [];
            public List<TaleActionData> expiredActions = [];
        }
    }

    /// <summary>Returns the progress of the running tale. Fails the request if no tale is running.</summary>
    TaleProgress GetActive()
    {
        if (progress is null)
            RequestBase.Fail("No active tale");
        return progress;
    }

    /// <summary>Returns the progress of an action that the player can do now. Fails the request for other actions.</summary>
    TaleActionProgress GetAvailable(TaleActionData? action)
    {
        if (action is null || !IsActiveAndParentsRewarded(action))
            RequestBase.Fail($"{Describe(action)} not active");
        return GetProgress(action)!;
    }

    static string Describe(TaleActionData? action) => $"Tale {action?.owner} action {(int?)action?.fileId}";
}
