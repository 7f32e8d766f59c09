namespace Corvane.Modules;

// Requests about the deadlines of timed actions. TaleProgress.TimedActions.cs explains the steps from the deadline to the end of an action.
public sealed partial class Tales
{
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
                Fail($"{Describe(action)} is already started");
            record.flags |= TaleActionProgress.Flags.Started;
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

    /// <summary>Ends the timed actions whose time is over. Sent when the tale's screen closes.</summary>
    /// <remarks><see cref="UpdateActions"/> can do the same when the screen opens. But that also gives rewards, which a closing screen can't show.</remarks>
    public sealed class CompleteExpiredActions : Request<CompleteExpiredActions.TaleResponse>
    {
        protected override void Process(Tales module, TaleResponse response) => response.actions = module.GetActive().CompleteExpiredActions();

        public sealed class TaleResponse : Response
        {
            public List<TaleActionData> actions = [];
        }
    }
}
