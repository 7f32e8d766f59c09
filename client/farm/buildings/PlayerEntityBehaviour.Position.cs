namespace Corvane.Farm;

// The entity's position on the farm and the cells that it occupies there. The player can move and turn the entity.
public partial class PlayerEntityBehaviour : IEntityPlaceChecker
{
    /// <summary>The cells that the entity may occupy: free ones, and those with wild grass, which is removed.</summary>
    static readonly HomeSceneGrid.Flags[] CellFlags = [HomeSceneGrid.Flags.FarmFree, HomeSceneGrid.Flags.FarmGrass];

    /// <summary>The corner of the entity's area with the smallest coordinates, in farm cells. The object itself is at the centre of the area.</summary>
    public override Vector2 position
    {
        get => base.position - Size / 2;
        set => base.position = value + Size / 2;
    }

    /// <summary>Whether the entity is turned by 90 degrees, so that its front faces the lower right of the screen. Its width and depth are exchanged.</summary>
    public virtual bool Flip
    {
        get;
        set
        {
            // The corner stays where it is, but the centre moves when the size changes.
            var corner = position;
            field = value;
            position = corner;
            Object.Angles = new(0, value ? -90 : 0, 0);
        }
    }

    public RectInt RectInt => this.GetRectInt(Size.X, Size.Y);

    /// <summary>Whether the entity occupies the cells that it covers. False while the player is placing or moving it.</summary>
    public bool HasCells
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                this.AddToHomeGrid(Size.X, Size.Y);
            else
                this.RemoveFromHomeGrid(Size.X, Size.Y);
        }
    }

    /// <summary>The animation in which the entity sinks to the ground after the player has moved it, or null.</summary>
    internal Tween? Landing { get; set; }

    Vector2 Size => Flip ? new(Data.sizeY, Data.sizeX) : new(Data.sizeX, Data.sizeY);

    /// <summary>Moves the entity to its position in the profile, and occupies the cells there.</summary>
    public void ResetToProfile()
    {
        HasCells = false;
        var saved = profileEntity!;
        Flip = saved.d;
        position = new(saved.x, saved.y);
        HasCells = Spawned;
    }

    /// <summary>Returns whether the entity may stand at a position, because it could occupy all the cells there.</summary>
    public virtual bool OnCheckCanPlace(Vector2 position) =>
        HomeSceneGrid.Get()?.CellTest(new RectInt((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y), (int)Size.X, (int)Size.Y), CellFlags) == true;

    /// <summary>Starts or ends the mode in which the player moves the entity.</summary>
    /// <remarks>In this mode, the entity's signs are hidden, and its cells are free until <see cref="ResetToProfile"/> is called.</remarks>
    public virtual void SetEditing(bool value)
    {
        ui.SetActive(!value);
        View.Alive()?.SetEditing(value);
        MoveArrows.SetEditing(this, value);
        HasCells = false;
        (value ? SoundConfig.C.startToolEntityEdit : SoundConfig.C.stopToolEntityEdit).PlayOnceInDefault();
    }

    /// <summary>Shows whether the entity can be put down at its current position, while the player is moving it.</summary>
    public virtual void SetCanPlace(bool fits)
    {
        View.Alive()?.SetCanPlace(fits);
        Object.GetBelow<MoveArrows>()?.SetCanPlace(fits);
    }
}
