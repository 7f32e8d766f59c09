namespace Corvane.Gui.Games;

/// <summary>A map of a river, with a boat at the player's position and a lantern at each stage. The part that the boat has passed is coloured.</summary>
public sealed class RiverMap : UIComponent
{
    /// <summary>The height of a map on which lanterns and boat have their full size, in UI units. They are smaller on lower maps.</summary>
    const float FullHeight = 496;

    /// <summary>How long the boat takes to reach its next position, in seconds.</summary>
    const float StageTime = .8f;

    static readonly StageLook Usual = new(LanternSize: 172, Award: "gift", AwardSize: 94, AwardX: 26);
    static readonly StageLook Last = new(LanternSize: 236, Award: "harvestChest", AwardSize: 126, AwardX: -66, AlwaysLit: true);

    readonly RiverMapShape _river;
    readonly ShapeImage _paper = new();
    readonly Panel _stages = new();
    readonly Image _boat;
    readonly UIComponent? _sign;

    /// <summary>The scale of lanterns, awards and boat. Even on the lowest maps, they must be recognisable.</summary>
    readonly float _scale;

    /// <summary>The position of the boat: 0 at the start, 1 at the last stage.</summary>
    float _progress;

    /// <param name="sign">A component that is shown above the boat and moves with it, or null.</param>
    public RiverMap(Vector2 size, UIComponent? sign = null)
    {
        Rect.Size = size;
        _scale = .4f + .6f * MathF.Min(1, size.Y / FullHeight);
        _river = (RiverMapShape)new RiverMapShape(0).ForSize(size);
        _boat = Icons.Image("boat", 116 * _scale);
        _sign = sign;
        With = [_paper];
        Children = [_stages.In(Anchor.Fill), _boat];
        if (sign != null)
            Object.AddChild(sign);
    }

    /// <summary>A stage on the map, drawn as a lantern in the river.</summary>
    /// <param name="IsReached">Whether the player has reached the stage. Its lantern is then lit.</param>
    /// <param name="HasAward">Whether an award is shown beside the lantern until the stage is reached.</param>
    /// <param name="Label">The text below the lantern until the stage is reached. Empty if there is none.</param>
    public readonly record struct Stage(bool IsReached, bool HasAward = false, string Label = "");

    /// <summary>Called when the player clicks an award, with the index of its stage and the area of its picture.</summary>
    public Action<int, UIRect>? StageClicked { get; init; }

    /// <summary>Shows the boat and the stages without animation.</summary>
    /// <param name="progress">The position of the boat: 0 at the start, 1 at the last stage.</param>
    /// <param name="stages">The stages, which are drawn at equal distances.</param>
    public void Show(float progress, IReadOnlyList<Stage> stages)
    {
        _paper.Shape = _river with { Progress = progress };
        PlaceBoat(progress);
        _stages.Object.DestroyChildren();
        for (int i = 0; i < stages.Count; i++)
            AddStage(stages[i], i, i == stages.Count - 1 ? Last : Usual, foot: _river.At((i + 1f) / stages.Count));
    }

    /// <summary>Moves the boat to a new position. When it has arrived, updates the stages and colours the river behind it.</summary>
    /// <remarks>The caller must wait for the boat before it calls another method.</remarks>
    public async Task MoveTo(float progress, IReadOnlyList<Stage> stages)
    {
        await this.Animate(_progress, progress, StageTime, PlaceBoat).Ended;
        Show(progress, stages);
    }

    void PlaceBoat(float progress)
    {
        _progress = progress;
        var position = _river.At(progress);
        _boat.Around(position.X, position.Y - 4);
        _sign?.OnFoot(position.X, position.Y - 66 * _scale);
    }

    /// <param name="foot">The point in the middle of the river where the lantern stands.</param>
    void AddStage(Stage stage, int index, StageLook look, Vector2 foot)
    {
        float size = look.LanternSize * _scale;
        bool isLit = stage.IsReached || look.AlwaysLit;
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
            AddAward(index, look, foot);
        if (stage.Label != "")
            _stages.Add(new Pill(42, Lettering.Plain(stage.Label, 28)).Around(foot.X, foot.Y + 40));
    }

    void AddAward(int index, StageLook look, Vector2 foot)
    {
        float size = look.AwardSize * _scale;
        var award = new Panel { With = [new TouchArea()], Children = [Icons.Image(look.Award, size)] };
        award.Object.Add(new Button { Clicked = () => StageClicked?.Invoke(index, award.Rect) });
        _stages.Add(award.Around(foot.X + look.AwardX * _scale, foot.Y - 14 * _scale, size, size));
    }

    /// <summary>The differences between the last stage and the others. All lengths are in UI units, on a map of full height.</summary>
    /// <param name="Award">The icon of the award.</param>
    /// <param name="AwardX">How far the award is to the right of the lantern.</param>
    /// <param name="AlwaysLit">Whether the lantern is lit even before the player has reached it.</param>
    readonly record struct StageLook(float LanternSize, string Award, float AwardSize, float AwardX, bool AlwaysLit = false);
}
