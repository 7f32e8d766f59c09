using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Shows tips: a character in the world suggests what the player can do. There is only one tip at a time, and none while the player is busy.</summary>
public sealed partial class GameSceneTips : WorldComponent<GameSceneTips>
{
    /// <summary>The tips that the player may still need, the most important one first.</summary>
    readonly List<Tip> _tips = [];

    /// <summary>The <see cref="TipData.customNextDelay"/> of the last tip: the time before the next one, in seconds. If negative, the usual time.</summary>
    float _nextTipDelay = -1;

    public Tip? CurrentTip { get; private set; }

    static bool IsPlayerBusy => TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Whether the scene was unloaded or the player has logged out.</summary>
    bool IsOver => IsDestroyed || Profile.current == null;

    public override void WorldLoaded()
    {
        foreach (var data in TipsData.Instance.tips.Where(data => !Tutorial.InstanceReadonly.IsFinished(data)))
            if (_tips.Exists(tip => tip.Data.id == data.id))
                Log.Warning($"Duplicate tips id {data.id}");
            else
                _tips.Add(CreateTip(data));
        Own(Clear);
        Run().Forget();
    }

    /// <summary>Completes the visible tip after the player has read it, and gives the reward.</summary>
    public async Task CompleteCurrentTip()
    {
        // Keep the tip in a variable: another one may be visible before the server has responded.
        if (CurrentTip is not { } tip)
            return;
        var position = tip.Position;
        Inventory.RewardsResponse response;
        try
        {
            response = await new Tutorial.CompleteTip { id = tip.Data.id };
        }
        catch
        {
            // The tip stays visible, so the player can try again.
            tip.ListenForAnswer();
            throw;
        }
        if (position is { } source)
            DropSystem.Drop(response.rewards ?? [], source, waitDelay: 2);
        bool isFinished = Tutorial.InstanceReadonly.IsFinished(tip.Data);
        if (isFinished)
            Remove(tip);
        else
            tip.SetCooldown();
        Hide(tip, complete: isFinished);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Shows one tip after another, as long as there are any that the player may need.</summary>
    async Task Run()
    {
        // The first tip can appear at once.
        bool needsPause = false;
        while (_tips.Count > 0 && !IsOver)
        {
            if (needsPause)
                // At least a second, because the search for a tip mustn't run in every frame if the data contains no pause.
                await Wait.Seconds(MathF.Max(1, _nextTipDelay < 0 ? TipsData.Instance.showDelay : _nextTipDelay));
            // The character of the last tip may still be disappearing.
            await Task.WhenAll(_tips.Select(tip => tip.CharacterReturned));
            await Wait.Until(() => IsOver || !IsPlayerBusy && FirstStartTutorial.Completed);
            if (IsOver)
                return;
            _tips.FindAll(tip => !tip.IsActual).ForEach(Remove);
            needsPause = true;
            if (_tips.Find(tip => !tip.Cooldown && tip.CanShow) is { } next)
                needsPause = await Show(next);
        }
    }

    /// <summary>Shows a tip until the player has completed it, no longer needs it, or is busy.</summary>
    /// <returns>Whether a pause follows. Not if the player was busy: the tip can then reappear immediately afterwards.</returns>
    async Task<bool> Show(Tip tip)
    {
        await tip.Show();
        CurrentTip = tip;
        while (CurrentTip == tip)
        {
            if (IsOver || IsPlayerBusy || tip.CanHide)
            {
                Hide(tip, complete: false);
                return !IsPlayerBusy;
            }
            await Wait.Seconds(tip.CanHideDelay);
        }
        return true;
    }

    void Hide(Tip tip, bool complete)
    {
        _nextTipDelay = tip.Data.customNextDelay;
        tip.Hide(complete);
        if (CurrentTip == tip)
            CurrentTip = null;
    }

    void Remove(Tip tip)
    {
        _tips.Remove(tip);
        tip.Dispose();
    }

    void Clear()
    {
        CurrentTip?.Hide(complete: false);
        CurrentTip = null;
        _tips.ToList().ForEach(Remove);
    }
}
