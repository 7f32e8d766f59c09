namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can't buy. Shows its name and the reason.</summary>
public sealed class RequirementPanel : BaseEntityPanel
{
    readonly LText _requirementTitle = NewTitle(Tone.Off.Ink);
    readonly RequirementCount _requirement = new();

    public RequirementPanel() => Children = [_requirementTitle, AtLowerEdge(_requirement)];

    public override void SetData(ShopEntityItemView card)
    {
        // Only decorations that aren't for sale use a custom panel: SeasonPassPanel, which shows where the player can get them.
        Object.Active = !card.CanTake && !card.ShopData.UseCustomEntityPanel;
        if (!Object.Active)
            return;
        _requirementTitle.text = GetTitle(card);
        _requirement.SetData(card.Requirement!); // Without an unmet requirement, CanTake would be true.
    }

    /// <summary>A plate with an icon and the required number, such as the population, or with a sentence.</summary>
    sealed class RequirementCount : UIComponent
    {
        readonly Image _requirementIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(52) } };
        readonly LText _requirementDesc = new(Lettering.Plain("", 30, Tone.Off.Ink).Shrinking(20));

        public RequirementCount()
        {
            With = [new PlateShape(Palette.Stone, 22).Drawn(), new Row { Padding = new(12, 0), Gap = 8, Align = new(.5f) }];
            Children = [_requirementIcon, _requirementDesc];
        }

        public void SetData(Requirement requirement)
        {
            // Only these two are shown as an icon with a number. All others need a sentence.
            bool notEqualRequirement = requirement.type is not (Requirement.Type.Population or Requirement.Type.Prosperity);
            _requirementIcon.Object.Active = !notEqualRequirement;
            _requirementIcon.Sprite = notEqualRequirement ? null : requirement.type.GetIconSprite();
            _requirementDesc.text = notEqualRequirement ? requirement.ToLString() : requirement.value;
        }
    }
}
