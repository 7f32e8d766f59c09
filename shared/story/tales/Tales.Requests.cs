namespace Corvane.Modules;

// Requests that advance the running tale. TaleProgress.TimedActions.cs explains deadlines and extra time, TaleProgress.LastChance.cs the last chance.
public sealed partial class Tales
{
    public sealed class StartTale : Request<Inventory.RewardsResponse>
    {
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
                Fail($"Tale {Name(action)} has requirements");
            if (record is { IsTimepressing: true, Started: false })
                Fail($"Tale {Name(action)} is not started");
            var cost = record.Cost;
            if (cost is null)
                Fail($"Tale {Name(action)} cost is not set");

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

    /// <summary>Accepts a timed action. Only then can the player complete it.</summary>
    public sealed class StartTimepressAction : Request
    {
        public TimepressTaleActionData? action;

        protected override void Process(Tales module)
        {
            // The time limit starts now, if UpdateActions hasn't already started it.
            module.progress?.SetActionsExpiration();
            var record = module.GetAvailable(action);
            if (record.Started)
                Fail($"Tale {Name(action)} is already started");
            record.flags |= TaleActionProgress.Flags.Started;
        }
    }

    /// <summary>Gives the player all rewards that are due, and sets the deadlines of new timed actions.</summary>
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
            // Timed actions have no deadline until this tutorial has explained them.
            if (Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesTimepress))
                tale.SetActionsExpiration();
        }

        public sealed class TaleResponse : Response
        {
            public List<TaleActionData> rewardedActions = [];
            public List<TaleActionData> expiredActions = [];
        }
    }

    /// <summary>Gives extra time to timed actions whose deadline has passed.</summary>
    public sealed class StartExtraTime : Request
    {
        /// <summary>Whether the actions can expire as soon as the player closes the tale's screen, even if extra time is left.</summary>
        public bool setIgnoreExtraTime;

        protected override void Process(Tales module)
        {
            var tale = module.GetActive();
            tale.SetExtraTime();
            if (setIgnoreExtraTime)
                tale.SetIgnoreExtraTime();
        }
    }

    /// <summary>Ends the timed actions whose time is over. Sent when the tale's screen closes. When it opens, <see cref="UpdateActions"/> does it.</summary>
    public sealed class CompleteExpiredActions : Request<CompleteExpiredActions.TaleResponse>
    {
        protected override void Process(Tales module, TaleResponse response) => response.actions = module.GetActive().CompleteExpiredActions();

        public sealed class TaleResponse : Response
        {
            public List<TaleActionData> actions = [];
        }
    }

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
            RequestBase.Fail($"Tale {Name(action)} not active");
        return GetProgress(action)!;
    }

    static string Name(TaleActionData? action) => $"{action?.owner} action {(int?)action?.fileId}";
}
