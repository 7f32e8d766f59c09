/*
 * Applies requests about tutorials and tips to the player's module: each carries only an id, while
 * the rules and rewards come from the module and the game data, and a tutorial must be in progress
 * before it can be completed or aborted.
 */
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

    /// <summary>Ends a tutorial that has failed. It isn't offered again.</summary>
    public sealed class Abort : Request
    {
        public TutorialId id;

        protected override void Process(Tutorial module) => module.AbortTutorial(id);
    }

    /// <summary>Counts that the player has read a tip, and gives the reward for it.</summary>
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
            // With a count of 3, the third reading raises the number to 3, and IsFinished returns
            // true from then on.
            module.tips[id]++;
            // All tips share one reward list, so the id only tells the transaction which tip was
            // read.
            Inventory.Instance.Award(TipsData.Instance.rewards, checkStorage: false, new TransactionInfo(TransactionSource.TutorialCompleteTip, (int)id));
        }
    }
}
