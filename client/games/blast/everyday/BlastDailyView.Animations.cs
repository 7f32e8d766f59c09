using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Lets the tower of crates grow, and gives the player the daily rewards that it reaches.
public sealed partial class BlastDailyView
{
    /// <summary>Locked while an animation is running. The text about the next tower is hidden then, and a new day updates the view only afterwards.</summary>
    readonly NestedLock _animInProgress = new();

    /// <summary>Adds crates to the tower, one for each newly won round, then gives the daily reward for the last one.</summary>
    /// <param name="reward">The reward, which the counters leave out until the player has seen it or the caller disposes it. Null if there is none.</param>
    /// <param name="from">The number of crates at the start.</param>
    /// <param name="to">The number of crates at the end. If it is more than the complete tower has, nothing is animated.</param>
    public async Task PlayBarAnim(FakeStack? reward, int from, int to)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked || to < 1 || to > FullCount)
            return;
        await PlayAlone(finalCount: to, async () =>
        {
            SetState(from);
            for (int count = from + 1; count <= to && !IsDestroyed; count++)
                using (ScreenController.LockScreen())
                    await DropCrate(count);
            if (reward != null && !IsDestroyed)
                await Give(reward, _rewardByCount.GetValueOrDefault(to)?.Picture);
        });
    }

    /// <summary>Animates how the daily rewards are unlocked, and gives the reward for that. Does nothing if the player hasn't unlocked them.</summary>
    public async Task PlayUnlockAnim(FakeStack reward)
    {
        if (!Blast.InstanceReadonly.DailyUnlocked)
            return;
        await PlayAlone(finalCount: 0, async () =>
        {
            SetState(0, unlocked: false);
            await Give(reward, _locked.Gift);
            SoundConfig.C.blastDailyUnlock.PlayOnceInUI();
        });
    }

    /// <summary>Shows again and again how the tower of crates grows, while a tutorial explains it.</summary>
    /// <param name="condition">Returns false when the animation must end.</param>
    public Task PlayLoopedBarAnim(Func<bool> condition)
    {
        return PlayAlone(finalCount: 0, async () =>
        {
            while (IsWanted())
            {
                SetState(0);
                for (int count = 1; count <= FullCount && IsWanted(); count++)
                    await DropCrate(count);
                if (IsWanted())
                    await Wait.RealSeconds(.6f);
            }
        });

        bool IsWanted() => !IsDestroyed && condition();
    }

    /// <summary>Plays an animation, during which a new day doesn't update the view.</summary>
    /// <param name="finalCount">The number of crates that the view shows after the animation.</param>
    async Task PlayAlone(int finalCount, Func<Task> animation)
    {
        using (_animInProgress.Lock())
            await animation();
        if (!IsDestroyed)
            SetState(finalCount);
    }

    /// <summary>Adds a crate to the tower, which falls from above.</summary>
    /// <param name="count">The number of crates, including the new one.</param>
    async Task DropCrate(int count)
    {
        SetState(count);
        await _tower.Drop(count);
    }

    /// <summary>Makes the picture of a reward larger for a moment, then shows the reward on a screen of its own, and disposes it afterwards.</summary>
    static async Task Give(FakeStack reward, Image? picture)
    {
        using (ScreenController.LockScreen())
        {
            if (picture != null)
            {
                SoundConfig.C.blastDailyReward.PlayOnceInUI();
                await picture.Pulse().Ended;
            }
            // The next screen covers the counters, so other rewards must reach them first.
            await DropSystem.WaitComplete();
        }
        await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward.items, "avani", held: reward)).WaitForClose();
        // From now on, the counters include the reward.
        reward.Dispose();
    }
}
