using System.Numerics;

namespace Corvane;

/// <summary>A switch of a promotion. The kinds below add what it switches on.</summary>
public class PromoDataSetting
{
    public bool settingsEnabled;

    public virtual bool IsEnabled => settingsEnabled;
}

/// <summary>Lets a promotion run again.</summary>
public class RestartPromoDataSetting : PromoDataSetting
{
    public const string RESTART_TIMEOUT_PARAM_NAME = nameof(restartTimeout);

    public static readonly Duration minRestartTimeout = Duration.Zero;

    /// <summary>From its end to the next start.</summary>
    public Duration restartTimeout;
}

/// <summary>Opens a promotion by itself, within limits.</summary>
public class ForceShowPromoDataSetting : PromoDataSetting
{
    public const string FORCE_SHOW_LIMIT_PARAM_NAME = nameof(forceShowLimitPerPeriod);
    public const string FORCE_SHOW_TIMEOUT_PARAM_NAME = nameof(forceShowTimeoutPerPeriod);

    public int forceShowLimitPerPeriod;
    public Duration forceShowTimeoutPerPeriod;
}

/// <summary>How a promotion looks, and what analytics call it.</summary>
public class PromoDataSettingsWrapper : PromoDataSetting
{
    public const string ICON_COLOR_PARAM_NAME = nameof(iconColor);
    public const string ANALYTICS_TYPE_PARAM_NAME = nameof(promoType);
    public const string LAYOUT_PARAM_NAME = nameof(promoLayout);

    /// <summary>Has no effect.</summary>
    public Vector4 iconColor = new(0.9764706f, 0.859f, 0.116f, 1);
    public AnalyticsPromoType promoType;
    public AssetReferenceGameObject promoLayout = new();

    public override bool IsEnabled => true;
}
