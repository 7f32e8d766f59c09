using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Reports to analytics how long each step of the start takes, and how much was downloaded for it.</summary>
public sealed class AnalyticsLoadingScope : IDisposable
{
    readonly HashSet<BundlerAssetList.Entry> _downloads = [];
    readonly List<double> _speed = [];
    readonly bool _isNewVersion = Analytics.IsNewVersion;
    BundlerProvider? _provider;
    double? _lastStepTime;

    /// <summary>Starts to count downloads.</summary>
    /// <param name="provider">The provider whose downloads are counted.</param>
    public void SetProvider(BundlerProvider provider)
    {
        _provider = provider;
        provider.OnBundleDownloaded += OnBundleDownloaded;
    }

    public void ClientTrack(LoadingStep step)
    {
        double now = App.Clock.Now, duration = now - (_lastStepTime ?? now);
        _lastStepTime = now;
        double speed = _speed.DefaultIfEmpty().Average(), size = _downloads.Sum(bundle => (double)bundle.size) / MemoryController.MiB;
        _speed.Clear();
        _downloads.Clear();
        AnalyticsEvent.Loading(step, (float)duration, (float)size, (float)speed, Analytics.InternetReachability, _isNewVersion).ClientTrack();
    }

    public void Dispose() => _provider?.OnBundleDownloaded -= OnBundleDownloaded;

    void OnBundleDownloaded(BundlerAssetList.Entry bundle, double seconds)
    {
        if (_downloads.Add(bundle) && seconds > 0)
            _speed.Add(bundle.size * 8.0 / MemoryController.MiB / seconds);
    }
}
