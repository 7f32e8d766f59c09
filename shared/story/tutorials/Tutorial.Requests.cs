namespace Corvane.Modules;

public sealed partial class Tutorial
{
    public sealed class Start : Request
    {
        public TutorialId id;

        protected override void Process(Tutorial module) => module.StartTutorial(id);
    }

    public sealed class Complete : Request<Inventory.RewardsResponse>
    {
        public TutorialId id;

        protected override void Process(Tutorial module, Inventory.RewardsResponse response) => module.CompleteTutorial(id);
    }

    /// <summary>It went wrong. The player isn't troubled with it again.</summary>
    public sealed class Abort : Request
    {
        public TutorialId id;

        protected override void Process(Tutorial module) => module.AbortTutorial(id);
    }

    /// <summary>The player has followed a hint.</summary>
    public sealed class CompleteTip : Request<Inventory.RewardsResponse>
    {
        public TipId id;

        protected override void Process(Tutorial module, Inventory.RewardsResponse response)
        {
            if (TipsData.Instance.GetTipData(id) is not { } tip)
            {
                Fail($"No data for tip {id}");
                return;
            }
            if (module.IsFinished(tip))
                Fail($"Tip {id} already finished");
            module.tips[id]++;
            Inventory.Instance.Award(TipsData.Instance.rewards, checkStorage: false, new TransactionInfo(TransactionSource.TutorialCompleteTip, (int)id));
        }
    }
}
