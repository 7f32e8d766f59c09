using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The next lamp, and how many points it still needs. Those that fly to it count when they have landed.</summary>
public sealed class SeasonPassMainProgress : UIComponent, IDropTarget
{
    readonly Label _stageText = Lettering.Outlined("", 44);
    readonly Bar _bar = new(Tone.Honey, 42);
    readonly Image _target;
    Tween? _motion;

    public SeasonPassMainProgress()
    {
        _target = Icons.Image("seasonPoint", 84);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6) }];
        this.Add(Icons.Image("riverLantern", 118).Around(26, 28), _stageText.Around(26, 44), _bar.At(92, 8, 560, 42), _target.Around(682, 28));
    }

    /// <summary>The stage on which the player works, and the points that they see for it.</summary>
    public static (int Stage, int Points) GetStageState(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        int points = season.CurrentStagePoints + FakeInventory.GetAdjustment(ItemStack.SpecialItem(season.data.pointsItem, 1));
        int stage = Math.Min(season.lastCompletedStage + 1, stages.Length - 1);
        // What is still in the air has paid for stages already.
        if (!season.IsLastStage)
            while (points < 0 && stage > 0)
                points += stages[--stage].points;
        return (stage, Math.Max(points, 0));
    }

    public void SetView()
    {
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        var (stage, points) = GetStageState(season);
        int total = season.data.awardsData.GetTotalPoints(stage);
        _stageText.Text = $"{stage}";
        _bar.Text = season.IsLastStage ? $"{points}" : $"{points}/{total}";
        float share = total > 0 && !season.IsLastStage ? points / (float)total : 1;
        _motion?.Kill();
        _motion = _bar.Animate(_bar.Value, share, .25f, value => _bar.Value = value).InRealTime();
    }

    void IDropTarget.PrepareFly(ItemStack stack)
    {
    }

    void IDropTarget.StartFly(ItemStack stack)
    {
    }

    void IDropTarget.EndFly(ItemStack stack)
    {
        DropSystem.GetPunchTween(_target.Object);
        SetView();
    }

    Vector2 IDropTarget.GetFlyDestination() => _target.Rect.ScreenAt(.5f, .5f);
}
