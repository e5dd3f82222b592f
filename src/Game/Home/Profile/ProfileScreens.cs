using Lanelight.Protocol;
using static Lanelight.Home.UserProfileController;

namespace Lanelight.Home;

/// <summary>A screen with a profile card. Each showing makes a new card, so that nothing typed before survives.</summary>
public abstract class ProfileScreen : ScreenLayer
{
    UserProfileController? userProfile;

    protected static SceneObject Template(string name, ProfileScreen screen) => Group(name, Group("ComponentRoot")).Add(screen);

    protected UserProfileController MakeCard(ProfileType type) => userProfile = WidgetUtil
        .InstantiateTemplate(() => UserProfileController.Template(type), Object.Children[0], nameof(UserProfileController))
        .Get<UserProfileController>()!;

    protected override void OnExit() => userProfile?.Object.Destroy();
}

/// <summary>The player's own card, where name, comment and title are changed.</summary>
public sealed class ScreenLayerMyProfile : ProfileScreen, IMenuScreen
{
    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.MyProfile, () => Template("MyProfile", new ScreenLayerMyProfile()),
            "menuList_myProfile_button");

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.ShowCoverBg("normalBG");
        MakeCard(ProfileType.Own).SetupMyProfile();
    }
}

/// <summary>Another player's card, to look at.</summary>
public sealed class ScreenLayerOthersProfile : ProfileScreen, IMenuScreen
{
    public sealed record BootData(RankingUser rankingUser);

    RankingUser rankingUser = new();

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.OthersProfile, () => Template("OthersProfile", new ScreenLayerOthersProfile()),
            "profile_title");

    public static void Open(RankingUser rankingUser)
    {
        ScreenManager.Instance.BootArgObject = new BootData(rankingUser);
        ScreenManager.Instance.PushUIScreen(MenuScreenType.OthersProfile);
    }

    /// <summary>On the way back from a card's details the player stays the same.</summary>
    protected override void OnBoot()
    {
        if (HasBootArg<BootData>(out var boot))
            rankingUser = boot.rankingUser;
        screenBootDone();
    }

    protected override void OnInitComponent() => MakeCard(ProfileType.Others).SetupOthersProfile(rankingUser);
}
