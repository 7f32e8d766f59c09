using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can't buy yet. Shows its name and the unmet requirement.</summary>
public sealed class RequirementPanel : BaseEntityPanel
{
    readonly LText _requirementTitle = NewTitle(Tone.Off.Ink), _requirementDesc = new(Lettering.Plain("", 30, Tone.Off.Ink));
    readonly Image _requirementIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(52) } };

    public RequirementPanel()
    {
        _requirementDesc.label.MinFontSize = 20;
        var requirement = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Stone, 22), TakesPointers = false }],
            Children = [new Row { Gap = 8, Align = new(.5f), Children = [_requirementIcon, _requirementDesc] }.In(Anchor.Fill, new(12, 0))],
        };
        Children = [_requirementTitle, AtLowerEdge(requirement)];
    }

    public override void SetData(ShopEntityItemView card)
    {
        // The cards of decorations that aren't for sale show instead where the player can get them.
        Object.Active = !card.CanTake && !card.ShopData.UseCustomEntityPanel;
        if (!Object.Active)
            return;
        _requirementTitle.text = GetTitle(card);
        var requirement = card.Requirement!;
        // These two are shown as an icon with a number, all others as a sentence.
        bool isCount = requirement.type is Requirement.Type.Population or Requirement.Type.Prosperity;
        _requirementIcon.Object.Active = isCount;
        if (isCount)
            _requirementIcon.Sprite = requirement.type.GetIconSprite();
        _requirementDesc.text = isCount ? requirement.value : requirement.ToLString();
    }
}
