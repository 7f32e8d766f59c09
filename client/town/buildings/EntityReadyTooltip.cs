using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Shows the name of a clicked building or decoration. For buildings, also shows the population and prosperity that they give.</summary>
public sealed class EntityReadyTooltip : BaseReadyEntityTooltip
{
    readonly LText _label = new(Lettering.Plain("", 32));
    readonly SimpleList _list = new() { prefab = () => new ProfitView(), With = [new Row { Gap = 18, Align = new(.5f) }] };
    readonly SurpriseDecorRarityLabel _decorRarity = new();

    public EntityReadyTooltip() : this(new Bubble { Padding = new(28, 16, 28, 20), TailLength = 26 }) { }

    EntityReadyTooltip(Bubble bubble) : base(bubble) => bubble.Add(_label, _list, _decorRarity);

    protected override void FillEntityData(EntityBehaviour entity)
    {
        _label.text = entity.GetName();
        ProfitInfo[] profit = entity is CityBuildingBehaviour building ? [.. building.GetProfitInfo()] : [];
        _list.Object.Active = profit.Length > 0;
        _list.SetData(profit);
        _decorRarity.Setup(entity);
    }
}
