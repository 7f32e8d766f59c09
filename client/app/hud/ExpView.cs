/*
 * Draws the level on a star that overlaps the left end of a bar of experience. The constructor
 * lays the parts out once; after that, `UpdateData` only writes the texts at once and lets the bar
 * follow.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>The player's level in a star, and how far the next one is.</summary>
public sealed class ExpView : ProfileWidget<Inventory>
{
    readonly Label _level = Lettering.Outlined("", 42);
    readonly Bar _bar = new(Tone.Honey, 42) { Rect = { Anchor = Anchor.Left, Position = new(76, 3), Size = new(262, 42) } };
    readonly Image _star = Icons.Image("exp", 132);

    public ExpView()
    {
        Rect.Size = new(352, 64);
        _star.Rect.Anchor = Anchor.Left with { Pivot = new(.5f) };
        _star.Rect.Position = new(16, 2);
        _level.Rect.Position = new(0, -4);
        _star.Object.AddChild(_level);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6) }];
        Children = [_bar, _star];
    }

    protected override void UpdateData()
    {
        int most = Module.MaxExperienceAtCurrentLevel;
        _level.Text = $"{Module.level}";
        _bar.Text = $"{Module.experience:N0} / {most:N0}";
        // Without the cast, whole-number division would give 0 until the level is full; 30 of 120
        // gives .25. The bar starts from its present value, so it runs backwards when the share
        // gets smaller.
        this.Animate(_bar.Value, Module.experience / (float)most, .4f, value => _bar.Value = value, Ease.OutCubic).InRealTime();
    }
}
