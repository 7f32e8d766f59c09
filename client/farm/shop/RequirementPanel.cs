using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can't buy yet. Shows its name and the unmet requirement.</summary>
public sealed class RequirementPanel : BaseEntityPanel
{
    readonly LText _requirementTitle = NewTitle(Tone.Off.Ink);
    readonly RequirementCount[] _counters =
    [
        new([Requirement.Type.Population, Requirement.Type.Prosperity], hasIcon: true),
        new([Requirement.Type.Population, Requirement.Type.Prosperity], notEqualRequirement: true),
    ];

    public RequirementPanel()
    {
        var block = AtLowerEdge(new Panel { With = [new ShapeImage { Shape = new PlateShape(Palette.Stone, 22), TakesPointers = false }] });
        foreach (var counter in _counters)
            block.Object.AddChild(counter);
        Children = [_requirementTitle, block];
    }

    public override void SetData(ShopEntityItemView card)
    {
        Object.Active = !card.CanTake && !card.ShopData.UseCustomEntityPanel;
        if (!Object.Active)
            return;
        _requirementTitle.text = GetTitle(card);
        foreach (var counter in _counters)
            counter.SetData(card.Requirement!);
    }

    /// <summary>Shows a requirement as text, or as an icon with a number. Each instance shows only certain types of requirements.</summary>
    sealed class RequirementCount : UIComponent
    {
        readonly Requirement.Type[] _requirements;
        readonly bool _notEqualRequirement;
        readonly Image? _requirementIcon;
        readonly LText _requirementDesc = new(Lettering.Plain("", 30, Tone.Off.Ink));

        /// <param name="requirements">The types of requirements that this instance shows.</param>
        /// <param name="notEqualRequirement">Whether to show all other types instead.</param>
        /// <param name="hasIcon">Whether to show an icon and a number instead of text.</param>
        public RequirementCount(Requirement.Type[] requirements, bool notEqualRequirement = false, bool hasIcon = false)
        {
            (_requirements, _notEqualRequirement) = (requirements, notEqualRequirement);
            Rect.Anchor = Anchor.Fill;
            Rect.Margins = new(12, 0);
            With = [new Row { Gap = 8, Align = new(.5f) }];
            if (hasIcon)
                Object.AddChild(_requirementIcon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(52) } });
            _requirementDesc.label.MinFontSize = 20;
            Object.AddChild(_requirementDesc);
        }

        public void SetData(Requirement requirement)
        {
            Object.Active = _requirements.Contains(requirement.type) != _notEqualRequirement;
            if (!Object.Active)
                return;
            _requirementIcon?.Sprite = requirement.type.GetIconSprite();
            _requirementDesc.text = _requirementIcon != null ? requirement.value : requirement.ToLString();
        }
    }
}
