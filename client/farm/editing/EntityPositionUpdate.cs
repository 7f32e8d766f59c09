namespace Corvane.Farm;

/// <summary>What the player has decided about something on the farm.</summary>
public sealed class EntityPositionUpdate
{
    public enum Action
    {
        Move = 0,
        Destroy = 1,

        /// <summary>Decorations can be kept for later.</summary>
        ToInventory = 2,
    }

    /// <summary>Its new first cell.</summary>
    public float x, y;

    public bool flip;

    public Action action;

    /// <summary>What grew there and has to go.</summary>
    public SceneId[]? grass;

    public bool isRemove => action != Action.Move;
    public bool destroy => action == Action.Destroy;
    public bool inventory => action == Action.ToInventory;
}
