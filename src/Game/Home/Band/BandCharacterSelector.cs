/*
 * Shows the members of a band on five buttons and answers a click with the button itself, whose
 * CharacterId tells the member. Initialize keeps the callback and starts loading the atlas; it has
 * to come before Setup, which passes the callback on to the buttons. The atlas may arrive after
 * Setup, so the band's id is remembered and Setup runs once more with the pictures. Destroy
 * empties the buttons and gives up the bundle.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>The five members of a band as tall buttons, the leader in the middle.</summary>
public sealed class BandCharacterSelector : Component
{
    const float Step = 198;

    /// <summary>
    /// The middles lie at -396, -198, 0, 198 and 396, so index 2 is the centre.
    /// </summary>
    readonly ProfileCharacterTexture[] buttons =
        [.. Enumerable.Range(0, 5).Select(i => ProfileCharacterTexture.Template($"member{i}").At((i - 2) * Step, 0))];

    SpriteAtlas? atlas;
    Action<ProfileCharacterTexture>? onClickButton;
    /// <summary>
    /// 0 means that no band has been set up, and a loaded atlas then waits for Setup.
    /// </summary>
    uint shownBandId;

    public static BandCharacterSelector Template()
    {
        var selector = new BandCharacterSelector();
        return Group("Members", [.. selector.buttons.Select(button => button.Object)]).Put(selector);
    }

    /// <summary>Reads the pictures beside the main thread. Without them the buttons are blank, and still answer.</summary>
    public void Initialize(Action<ProfileCharacterTexture> onClickButton)
    {
        this.onClickButton = onClickButton;
        var loader = AssetLoaderManager.Instance.CreateAssetLoader(AssetBundleNames.CharacterSelectBundleName);
        loader.LoadResourceAsync<SpriteAtlas>("CharacterSelectAtlas", this, loaded =>
        {
            if ((atlas = loaded) == null)
                Log.Error("The pictures of the character select can't be read");
            else if (shownBandId != 0)
                Setup(shownBandId);
        });
    }

    public void Setup(uint bandId)
    {
        shownBandId = bandId;
        var members = getBandMemberCharacterIdList(MasterDataManager.Instance.GetMasterBand(bandId));
        foreach (var (i, button) in buttons.Index())
        {
            // A band that isn't found gives an empty list, so all five buttons are cleared.
            if (i < members.Length)
                button.Setup(members[i], atlas, onClickButton);
            else
                button.Clear();
        }
    }

    /// <summary>Lets go of the pictures.</summary>
    public void Destroy()
    {
        // The buttons drop their pictures before the bundle is given up. With the id back at 0, an
        // atlas that arrives late fills no button.
        Array.ForEach(buttons, button => button.Clear());
        (atlas, shownBandId) = (null, 0);
        AssetLoaderManager.Instance.Dispose(AssetBundleNames.CharacterSelectBundleName, unloadLoadedAssets: false);
    }

    static uint[] getBandMemberCharacterIdList(MasterBand? band)
    {
        if (band == null)
            Log.Error("getBandMemberCharacterIdList Entry is zero");
        // The order is from left to right. For bands 1 to 5 the leader comes third and so stands
        // in the centre; any other band begins with the leader at the left.
        return band?.bandId switch
        {
            null => [],
            1 => [band.member2, band.member3, band.leader, band.member4, band.member1],
            2 or 4 => [band.member2, band.member4, band.leader, band.member3, band.member1],
            3 => [band.member2, band.member4, band.leader, band.member1, band.member3],
            5 => [band.member1, band.member3, band.leader, band.member4, band.member2],
            _ => [band.leader, band.member1, band.member2, band.member3, band.member4],
        };
    }
}

/// <summary>One member's button.</summary>
public sealed class ProfileCharacterTexture : Component
{
    Action<ProfileCharacterTexture>? onClickCallback;

    public uint CharacterId { get; private set; }

    Sprite Sprite => Get<Sprite>()!;

    public static ProfileCharacterTexture Template(string name)
    {
        var member = new ProfileCharacterTexture();
        var pressed = Picture("Pressed", "glow", 204, 440).Tinted(Palette.Paper.WithAlpha(0.5f)).Hidden();
        // At a step of 198 the pictures, 204 wide, overlap by 6, while the colliders, 190 wide,
        // stay 8 apart, so a tap hits one member only.
        return Group(name, pressed).Add(new Sprite { Width = 204, Height = 440 }).Add(new BoxCollider { Size = new(190, 430) })
            .Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }.Calls(member.OnClickCharacterTexture))
            .Put(member);
    }

    /// <summary>The picture fades in.</summary>
    public void Setup(uint characterId, SpriteAtlas? atlas, Action<ProfileCharacterTexture>? onClickCallback)
    {
        (CharacterId, this.onClickCallback) = (characterId, onClickCallback);
        (Sprite.Image, Sprite.Alpha) = (atlas?.Find($"button_charaprof-{characterId:D2}"), 0);
        // Starts from the alpha of 0 set above, so a second Setup fades in again. Character 7
        // looks for "button_charaprof-07".
        Object.FadeTo(1, 0.25f, Ease.CubicOut).Named("Appear");
    }

    /// <summary>
    /// Without a callback a click does nothing. CharacterId keeps its last value.
    /// </summary>
    public void Clear() => (onClickCallback, Sprite.Image) = (null, null);

    public void OnClickCharacterTexture() => onClickCallback?.Invoke(this);
}
