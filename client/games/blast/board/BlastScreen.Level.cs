namespace Corvane.Gui.Games;

// Shows a level at the start of a round, and later whenever something else than a move has changed it in the player's profile.
public abstract partial class BlastScreen
{
    /// <summary>The level on the board. Null before the first round, and if the profile no longer contains the round.</summary>
    public BlastLevel? Level { get => Board.Level; private set => Board.Level = value; }

    /// <summary>The level in the player's profile. It can be a new object after a patch or a reconnection.</summary>
    protected abstract BlastLevel? CurrentLevel { get; }
    protected abstract BlastProgressPanelView.Data CreateProgressData();

    public virtual async Task Setup(BlastLevel level)
    {
        State = StateType.Open;
        Level = level;
        ResetEnding();
        ResetCheats();
        Board.UpdateField();
        UpdateExpendables();
        Progress.Setup(CreateProgressData());
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        Progress.UpdateView(Level!);
        bool isNew = State == StateType.Open;
        if (isNew)
            TrySetState(StateType.Idle);
        // A round that was won before a restart only needs to be completed.
        // Neither task is awaited: no other screen can open or close until this method ends, but shuffling can take long.
        if (isNew && Level!.IsWon)
            OnLevelChanged(canComplete: true, enoughMoves: true).Forget();
        else
            TryReshuffleField().Forget();
    }

    /// <summary>Updates the board after its module in the profile has changed. Does nothing during a move, whose animations show the changes.</summary>
    protected void OnModuleChanged()
    {
        if (State != StateType.Idle || _completed)
            return;
        Level = CurrentLevel;
        if (Level is not { IsStarted: true } level)
        {
            // The round no longer exists in the profile.
            Close();
            return;
        }
        Board.UpdateField();
        Progress.UpdateView(level);
        OnLevelChanged(level.CanComplete, level.moves > 0).Forget();
    }
}
