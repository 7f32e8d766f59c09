namespace Corvane.Gui.Games;

// What the screen is doing. The state decides what clicks on tiles and items do.
public abstract partial class BlastScreen
{
    public enum StateType
    {
        /// <summary>The round is being set up.</summary>
        Open = 0,

        /// <summary>The board is at rest. Usually the player can make a move, but not in some tutorials, behind other screens or after the round.</summary>
        Idle = 1,

        /// <summary>At least one move is being animated.</summary>
        Removing = 2,
        Reshuffle = 3,
        BuyMoves = 4,
        BuyExpendable = 5,

        /// <summary>The player has selected an item and must click the cell to use it on.</summary>
        ApplyExpendable = 6,
        Cheat = 7,

        /// <summary>The round has ended, and the screen closes. Only the setup of the next round leaves this state.</summary>
        Close = 9,
    }

    public StateType State { get; private set; }

    /// <summary>Changes the state, unless the screen is already closing: a move or a purchase can end after the round.</summary>
    void TrySetState(StateType state)
    {
        if (State == StateType.Close)
            return;
        State = state;
        Board.IsMoving = state == StateType.Removing;
    }

    /// <summary>Changes the state until the result is disposed, which restores the previous state.</summary>
    StateScope EnterState(StateType state)
    {
        var scope = new StateScope(this, State);
        TrySetState(state);
        return scope;
    }

    readonly struct StateScope(BlastScreen screen, StateType previous) : IDisposable
    {
        public void Dispose() => screen.TrySetState(previous);
    }
}
