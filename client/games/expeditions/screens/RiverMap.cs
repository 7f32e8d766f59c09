namespace Corvane.Gui.Games;

/// <summary>A map of a river, with a boat at the player's position and a lantern at each stage. The part that the boat has passed is coloured.</summary>
public sealed class RiverMap : UIComponent
{
    /// <summary>The height of a map on which lanterns and boat have their full size, in UI units. They are smaller on lower maps.</summary>
    const float FullHeight = 496;

    /// <summary>How long the boat takes to reach its next position, in seconds.</summary>
    const float StageTime = .8f;

    readonly ShapeImage _paper = new();
    readonly Panel _stages = new();
    readonly Image _boat;

    /// <summary>The scale of lanterns, awards and boat.</summary>
    readonly float _scale;

    RiverMapShape _shape;
    float _progress;

    public RiverMap(Vector2 size)
    {
        Rect.Size = size;
        _scale = .4f + .6f * MathF.Min(1, size.Y / FullHeight);
        _shape = Draw(0);
        _boat = Icons.Image("boat", 116 * _scale);
        With = [_paper];
        Children = [_stages.In(Anchor.Fill), _boat];
    }

    /// <summary>A stage on the map, drawn as a lantern beside the river.</summary>
    /// <param name="IsReached">Whether the player has reached the stage. Its lantern is then lit. The last lantern is always lit.</param>
    /// <param name="Label">The text below the lantern until the stage is reached. Empty if there is none.</param>
    public readonly record struct Stage(bool IsReached, bool HasAward = false, string Label = "");

    /// <summary>Called when the player clicks an award, with the index of its stage and the area of its picture.</summary>
    public Action<int, UIRect>? StageClicked { get; set; }

    /// <summary>A component that is shown above the boat and moves with it, or null.</summary>
    public UIComponent? Sign
    {
        get;
        init
        {
            field = value;
            if (value != null)
                Object.AddChild(value);
        }
    }

    /// <summary>Shows the boat and the stages without animation.</summary>
    /// <param name="progress">The position of the boat: 0 at the start, 1 at the last stage.</param>
    /// <param name="stages">The stages, which are drawn at equal distances.</param>
    public void Show(float progress, IReadOnlyList<Stage> stages)
    {
        _progress = progress;
        _shape = Draw(progress);
        _paper.Shape = _shape;
        PlaceBoat();
        _stages.Object.DestroyChildren();
        for (int i = 0; i < stages.Count; i++)
            AddStage(stages[i], i, isLast: i == stages.Count - 1, _shape.At((i + 1f) / stages.Count));
    }

    /// <summary>Moves the boat to a new position. When it has arrived, updates the stages and colours the river behind it.</summary>
    public async Task MoveTo(float progress, IReadOnlyList<Stage> stages)
    {
        float from = _progress;
        await this.Animate(from, progress, StageTime, now =>
        {
            _progress = now;
            PlaceBoat();
        }).Ended;
        Show(progress, stages);
    }

    void PlaceBoat()
    {
        var position = _shape.At(_progress);
        _boat.Around(position.X, position.Y - 4);
        Sign?.OnFoot(position.X, position.Y - 66 * _scale);
    }

    /// <summary>Creates the map. Its river also determines the positions of boat and stages.</summary>
    RiverMapShape Draw(float progress) => (RiverMapShape)new RiverMapShape(progress).ForSize(Rect.Size);

    /// <param name="foot">The point beside the river where the lantern stands.</param>
    void AddStage(Stage stage, int index, bool isLast, Vector2 foot)
    {
        float size = (isLast ? 236 : 172) * _scale;
        bool isLit = stage.IsReached || isLast;
        if (isLit)
        {
            var glow = Icons.Image("fx-glow", size * 1.5f);
            glow.Color = Color.Hex(0xFFC24A).Fade(.8f);
            // The flame is in the upper part of the lantern.
            _stages.Add(glow.Around(foot.X, foot.Y - size * .74f));
        }
        _stages.Add(Icons.Image(isLit ? "beaconLit" : "beacon", size).OnFoot(foot.X, foot.Y));
        if (stage.IsReached)
        {
            _stages.Add(Badge.Check(22 * _scale).Around(foot.X + 46 * _scale, foot.Y - 142 * _scale));
            return;
        }
        if (stage.HasAward)
            AddAward(index, isLast, foot);
        if (stage.Label != "")
            _stages.Add(new Pill(42, Lettering.Plain(stage.Label, 28)).Around(foot.X, foot.Y + 40));
    }

    /// <summary>Adds the award of a stage: a chest to the left of the last lantern, or a present to the right of another one.</summary>
    void AddAward(int index, bool isLast, Vector2 foot)
    {
        float size = (isLast ? 126 : 94) * _scale, besideLantern = (isLast ? -66 : 26) * _scale;
        var award = new Panel { With = [new TouchArea()], Children = [Icons.Image(isLast ? "harvestChest" : "gift", size)] };
        award.Object.Add(new Button { Clicked = () => StageClicked?.Invoke(index, award.Rect) });
        _stages.Add(award.Around(foot.X + besideLantern, foot.Y - 14 * _scale, size, size));
    }
}
