using Corvane.World;

namespace Corvane.Town;

/// <summary>What stands on a lot of the town. Some of its parts may have looks of their own.</summary>
public class CitySlotEntityView(SceneObject model) : EntityView(model)
{
    public SkinGroupView[] skinViews { get; } = model.AllBelow<SkinGroupView>(inactive: true).ToArray();
}
