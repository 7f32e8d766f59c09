namespace Corvane.Kit;

/// <summary>An item that the player needs, usually with two numbers: how many the player has and how many are needed.</summary>
/// <remarks>If the player has enough, the plate behind the numbers is green and there is a check mark. Otherwise, the plate has a red rim.</remarks>
public sealed class Need : UIComponent
{
    readonly ShapeImage _well = new();
    readonly CountPill _amount;
    readonly UIComponent _check = Badge.Check(19);

    public Need(string icon, float size = 140)
    {
        Picture = Icons.Image(icon, size * .78f);
        Picture.Rect.Position = new(0, 8);
        _check.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _check.Rect.Position = new(-8, -10);
        _amount = new(46, size * .74f);
        _amount.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f) };
        _amount.Rect.Position = new(0, 1);
        Rect.Size = new(size);
        With = [_well];
        Children = [Picture, _amount, _check];
    }

    public Image Picture { get; }

    public void Show(int have, int need)
    {
        Mark(have >= need);
        _amount.Show(have, need);
    }

    /// <summary>Shows only the number that is still missing.</summary>
    public void ShowMissing(int missing) => Show(missing <= 0, missing <= 0 ? "" : CountPill.Red(missing));

    /// <summary>Shows how much is needed, but not how much the player has.</summary>
    public void Show(bool isEnough, string amount)
    {
        Mark(isEnough);
        _amount.Show(isEnough, amount);
    }

    void Mark(bool isEnough)
    {
        _check.Object.Active = isEnough;
        _well.Shape = new WellShape(isEnough ? Color.Hex(0xEAF3CF) : Palette.Butter, Palette.Biscuit, 22);
    }
}
