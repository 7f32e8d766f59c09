using Corvane.Farm;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The construction site that hides a new doghouse until a scenario or a purchase unveils it.</summary>
sealed class DoghouseSite(EntityBehaviour doghouse)
{
    readonly NewestLoad _load = new();

    /// <summary>Null without a site, and while it is loading.</summary>
    ContructFinishView? _site;

    /// <summary>Adds the site around the model of the doghouse. Does nothing without a model, or if the site is already there.</summary>
    public async Task Add()
    {
        if (_site.Alive() != null || doghouse.View.Alive() is not { } view || GlobalContent.instance?.buildingsContruct.doghouseConstruct is not { } model)
            return;
        await _load.Show(doghouse, model.InstantiateAsync(view.Object), SetSite, discard: site => site?.Destroy());
    }

    /// <summary>Removes the site with an animation, or cancels it if it is still loading. Completes when it is gone.</summary>
    public async Task Remove()
    {
        _load.Cancel();
        if (Utils.Take(ref _site).Alive() is not { } site)
            return;
        // While the doghouse is hidden, for example by a step of a scenario, the animation can't play.
        if (site.Object.IsLive)
            await site.Hide();
        site.DestroyObject();
    }

    void SetSite(SceneObject? site) => _site = site?.Add(new ContructFinishView { hideSound = ContructFinishView.HideSound.PremiumDoghouse });
}
