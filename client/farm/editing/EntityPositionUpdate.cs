namespace Corvane.Farm;

/// <summary>The player's decision about an entity on the farm: its new position, or its removal.</summary>
public sealed class EntityPositionUpdate
{
    public enum Action
    {
        Move = 0,
        Destroy = 1,

        /// <summary>Moves a decoration into storage, from where the player can place it again.</summary>
        ToInventory = 2,
    }

    /// <summary>The new position: the corner of the entity's area with the smallest coordinates, in farm cells.</summary>
    public float x, y;

    public bool flip;

    public Action action;

    /// <summary>The ids of the wild grass at the new position, which must be removed.</summary>
    public SceneId[]? grass;

    public bool isRemove => action != Action.Move;
    public bool destroy => action == Action.Destroy;
    public bool inventory => action == Action.ToInventory;
}
