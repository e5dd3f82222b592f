using System.Collections;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Gacha;

/// <summary>On the home screen's gacha button: the slogan of the gacha that is pushed, or else a mark while one is unseen.</summary>
public sealed class HomeGachaBadge : Component
{
    const int GachasPerFrame = 5;

    readonly SceneObject newContent = NewMark().At(0, 0);
    readonly SceneObject appealContent = Picture("Appeal", "leaning_small", 132, 28).Tinted(Palette.Sun).Hidden();
    readonly Label appealLabel = Label("Text", Type.Strong.Sized(16)).Within(112);
    Routine? choosing;

    public static HomeGachaBadge Template()
    {
        var badge = new HomeGachaBadge();
        return Group("GachaBadge", badge.newContent, badge.appealContent.AddChild(badge.appealLabel)).Put(badge);
    }

    /// <summary>Shows nothing during the tutorial. A later call replaces one that is still at work.</summary>
    public void Setup()
    {
        choosing?.Stop();
        newContent.Active = appealContent.Active = false;
        if (TutorialManager.Instance.IsComplete)
            choosing = MenuContoller.Instance.StartRoutine(Choose());
    }

    /// <summary>Of the gachas with a slogan that can still be spun, the one with the lowest priority; the earlier of equals.</summary>
    internal static MasterGacha? PickupOf(IEnumerable<MasterGacha> gachas) => gachas
        .Where(gacha => gacha is { priority: not null, gachaSubName.Length: > 0 } && gacha.paymentMethods?.Any(Purse.CanSpin) == true)
        .MinBy(gacha => gacha.priority);

    IEnumerator Choose()
    {
        yield return null;
        var validGachaList = UserGameDataUtility.GetMyValidGachaList();
        if (PickupOf(validGachaList) is { } pickup)
        {
            (appealLabel.Text, appealContent.Active) = (pickup.gachaSubName!, true);
            yield break;
        }
        foreach (var some in validGachaList.Chunk(GachasPerFrame))
        {
            newContent.Active = !some.All(gacha => MenuContoller.Instance.Notice.ExistsKnownGacha(gacha.gachaId));
            if (newContent.Active)
                yield break;
            yield return null;
        }
    }
}
