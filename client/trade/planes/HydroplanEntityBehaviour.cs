using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The pier of the hydroplanes, with a <see cref="HydroplanePlaneView"/> for each of the player's planes.</summary>
public sealed partial class HydroplanEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The player's planes, by their index in the profile.</summary>
    readonly List<HydroplanePlaneView> _slots = [];

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    /// <summary>Plays an animation by its name. The names "leave" and "return" move the first plane, for scenarios.</summary>
    public override async Task<bool> PlayAnimatorAnimAsync(string name)
    {
        var plane = _slots.FirstOrDefault();
        if (plane != null && name == "leave")
            await plane.Leave();
        else if (plane != null && name == "return")
            plane.Return();
        else
            return await base.PlayAnimatorAnimAsync(name);
        return true;
    }

    protected override async Task ShowBuildingScreen()
    {
        if (isBuilt)
            await ScreenController.Screen<HydroplanScreen>().Show().WaitForClose();
        else
            await OfferToBuild();
    }

    protected override async Task OnSpawn()
    {
        FollowIslands();
        OwnWhileSpawned(Hydroplanes.Follow(OnHydroplaneChanged));
        await base.OnSpawn();
    }

    protected override EntityView CreateView(SceneObject model) => new HydroplaneEntityView(model);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        OnHydroplaneChanged();
    }

    void OnHydroplaneChanged()
    {
        if (View.Alive() is not HydroplaneEntityView view)
            return;
        view.SetHydroplaneBuildingLevel(Module.CurrentPlaneCount);
        // Planes for which there is no berth are visible only on the screen of the pier.
        int count = Math.Min(Module.CurrentPlaneCount, LandData.Instance.planeBerths.Length);
        for (int i = 0; i < count; i++)
            UpdateSlot(i);
    }

    /// <summary>Shows the current state of a plane. Adds its view if the player has just bought it.</summary>
    void UpdateSlot(int index)
    {
        while (_slots.Count <= index)
        {
            var plane = Object.AddChild(new HydroplanePlaneView(this, _slots.Count));
            _slots.Add(plane);
            plane.Spawn(Scene!).Forget();
        }
        _slots[index].UpdateView();
    }
}
