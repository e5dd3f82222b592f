using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>An open gacha in the list: its logo on a leaning ticket and, for newcomers, the time that is left.</summary>
public sealed class GachaCell : Component
{
    public const float Width = 300, Height = 84;

    static readonly Color[] Tints = [Palette.Sky, Palette.Grape, Palette.Pink, Palette.Coral, Palette.Mint];

    readonly Image logo = Logo("Logo", 200).At(12, -7);
    readonly TimeLeftSetter timeLeftSetter = TimeLeft().At(70, -36);
    MasterGacha? master;
    Action<GachaCell>? onClick;

    public uint GachaId => master?.gachaId ?? 0;

    /// <summary>When a gacha for newcomers ends for this player, by the server's time; 0 for any other.</summary>
    public ulong TimeLimit { get; private set; }

    public static GachaCell Template(string name, VaskScrollView list)
    {
        var cell = new GachaCell();
        var trigger = new GestureTrigger();
        Picture(name, "leaning", Width, Height).Object
            .AddChildren(Shine(Width, Height), cell.logo, cell.timeLeftSetter)
            .Add(new BoxCollider()).Add(new VaskUIButton().Calls(cell.OnClickCell)).Add(trigger).Add(cell);
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(list, trigger);
        return cell;
    }

    public void Setup(GachaElement element, Action<GachaCell> onClick)
    {
        (master, this.onClick) = (element.master, onClick);
        Get<Sprite>()!.Color = Tints[GachaId % Tints.Length];
        logo.Texture = element.screen.Exists() ? element.screen.LogoTexture : null;
        TimeLimit = master.IsRookie && UserDataManager.Instance.RegistrationInfo?.tutorialEndedAt is { } ended
            ? TimeUtility.OffsetTime(ended, master.RookieAtSecond)
            : 0;
        ShowTimeLeft(timeLeftSetter);
    }

    public void OnClickCell() => onClick?.Invoke(this);

    /// <summary>Hides the label unless the gacha has a time limit.</summary>
    internal void ShowTimeLeft(TimeLeftSetter label)
    {
        label.Object.Active = TimeLimit > 0;
        label.Setup(TimeLimit);
    }

    /// <summary>An empty image in the proportions of the logos.</summary>
    internal static Image Logo(string name, float width) => Group(name).Put(new Image { Width = width, Height = width * 260 / 620 });

    /// <summary>Light from the upper left and faint rays, over a ticket of one colour.</summary>
    internal static Sprite Shine(float width, float height) => Picture("Shine", "ticket_shine", width, height);

    internal static TimeLeftSetter TimeLeft()
    {
        var label = Label("Text", Type.Strong.Sized(14).In(Palette.Paper)).Within(124);
        return Picture("TimeLeft", "leaning_small", 144, 22).Tinted(Palette.Dusk).Object.AddChild(label)
            .Put(new TimeLeftSetter { LabelTimeLeft = label });
    }
}
