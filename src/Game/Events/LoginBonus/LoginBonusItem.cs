using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>The reward of one day, and the stamp that comes down on it.</summary>
public sealed class LoginBonusItem : Component
{
    const string Init = "loginBonusItemInit", Getting = "loginBonusItemGet";

    static readonly AnimatorController Clips = new(
        new Clip(Init, 0),
        new Clip(Getting, 0.7f)
            .Show("Stamp", (0, true))
            .Scale("Stamp", (0, 2.6f), (0.22f, 0.9f, Ease.QuadIn), (0.34f, 1, Ease.QuadOut))
            .Fade("Stamp", (0, 0), (0.15f, 1))
            .Scale("Thumbnail", (0, 1), (0.22f, 1), (0.28f, 0.88f), (0.45f, 1, Ease.BackOut))
            .Call(0.22f, nameof(OnGetAnimationStamp))
            .Call(0.7f, nameof(OnGetAnimationFinish)));

    Action? onFinish;
    ThumbnailBase? thumbnail;

    public required SceneObject thumbnailRoot { get; init; }

    public required Sprite spriteGet { get; init; }

    public MasterLoginBonusDetail? LoginBonusDetail { get; private set; }

    /// <summary>Name and quantity; empty while no reward shows.</summary>
    public string ItemName { get; private set; } = "";

    public static LoginBonusItem Template()
    {
        var item = new LoginBonusItem { thumbnailRoot = Group("Thumbnail"), spriteGet = Picture("Stamp", "stamp_received").Hidden() };
        return Group("item", item.thumbnailRoot, item.spriteGet).Add(new Animator { Controller = Clips }).Put(item);
    }

    /// <summary>Without a detail only the stamp can show.</summary>
    public void Setup(MasterLoginBonusDetail? detail, bool isGot)
    {
        (LoginBonusDetail, spriteGet.Object.Active) = (detail, isGot);
        if (detail == null)
            return;
        ItemName = Word("word_itemCount",
            PlayerResourceUtility.GetResourceName(detail.resourceType ?? "", detail.resourceId), $"{detail.quantity:#,##0}");
        thumbnail = CreateThumbnail(thumbnailRoot, ThumbnailSizeType.SM);
        if (isGot)
            thumbnail?.WithoutQuantity();
    }

    /// <summary>Nothing comes for a reward that has no picture.</summary>
    public ThumbnailBase? CreateThumbnail(SceneObject parent, ThumbnailSizeType size)
    {
        if (LoginBonusDetail is not { } reward)
            return null;
        var made = PlayerResourceUtility.CreateThumbnail(reward.resourceType ?? "", reward.resourceId, reward.quantity, parent, size);
        made?.DisableCollider();
        return made;
    }

    public void PlayGetAnimation(Action? onFinish)
    {
        this.onFinish = onFinish;
        Get<Animator>()!.Play(Getting);
    }

    /// <summary>The stamp would cover half of the number, which the line about today's present says in words.</summary>
    [CalledBy(Getting)]
    public void OnGetAnimationStamp()
    {
        thumbnail?.WithoutQuantity();
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_ACHIEVEMENT");
    }

    [CalledBy(Getting)]
    public void OnGetAnimationFinish() => onFinish?.Invoke();
}
