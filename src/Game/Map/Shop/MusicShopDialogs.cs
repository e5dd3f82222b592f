/*
 * Holds the two dialogs about a song: the confirmation of a purchase and the credits. Each is
 * built empty by Template and filled by Init. The confirmation takes its song and price from the
 * pressed cell, and its info button opens the credits; the purchase itself lies in the callback
 * that the opener supplies.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;

namespace Lanelight.Map;

/// <summary>A song that is about to be bought, and what it costs.</summary>
public sealed class MusicShopConfirmDialog : SelectableCommonDialog, ITemplate
{
    readonly UITextureLoader thumb = LoadedPicture("Jacket", 150, 150);
    readonly Label title = Label("Name", Type.Heading).ToTheRight().Within(310, 2).At(-96, 78);
    readonly Label band = Label("Band", Type.Strong).ToTheRight().Within(310).At(-96, 22);
    readonly VaskUIButton infoButton = RoundButton("Info", "thin_info").At(248, 54);
    readonly Bill bill = Bill.Template(540).At(0, -84);

    public static new SceneObject Template()
    {
        var dialog = new MusicShopConfirmDialog();
        var contents = Group("Contents",
            Framed(dialog.thumb.Texture).At(-195, 54), dialog.title, dialog.band, dialog.infoButton, dialog.bill);
        return Window(dialog, DialogSize.M, "dialog_areaShop_buyMusicConfirm", contents, "word_buy");
    }

    public void Init(MusicShopItemCell cell)
    {
        // Song and price are read once here, so the dialog keeps showing them even if the cell is
        // set up anew.
        var (song, price) = (cell.MusicData, Price.Of(cell.MasterMusicShop));
        thumb.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        title.Text = song.Title;
        band.ShowBandOf(song);
        infoButton.OnClickEvent = () => Dialogs.Show<MusicShopDetailDialog>(layer: DisplayLayerType.Layer_DialogTop).Init(song);
        bill.Show(price);
        // Holding exactly the price is enough: 300 held pay for 300, while 299 leave the button
        // disabled.
        OkButton.Enabled = price.CanBePaid;
    }

    /// <summary>
    /// Leaves it to CloseThen to run onPressOK instead of calling it here.
    /// </summary>
    protected override void OnPressOKButton() => CloseThen(onPressOK);
}

/// <summary>Who plays a song, and who wrote it.</summary>
public sealed class MusicShopDetailDialog : ConfirmCommonDialog, ITemplate
{
    const float Left = -44, Width = 320;

    readonly UITextureLoader thumb = LoadedPicture("Jacket", 200, 200);
    readonly Label bandName = Label("Band", Type.Heading).ToTheRight().Within(Width).At(Left, 104);
    readonly Label lyricist = Credit("Lyricist", 46), composer = Credit("Composer", -18), arranger = Credit("Arranger", -82);

    public static new SceneObject Template()
    {
        var dialog = new MusicShopDetailDialog();
        var contents = Group("Contents",
            Framed(dialog.thumb.Texture).At(-172, 0), dialog.bandName, dialog.lyricist, dialog.composer, dialog.arranger);
        return Window(dialog, DialogSize.M, "dialog_musicDetail_title", contents);
    }

    public void Init(MusicData song)
    {
        thumb.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        (TitleLabel.Text, lyricist.Text, composer.Text, arranger.Text) = (song.Title, song.Lyricist, song.Composer, song.Arranger);
        // An empty arranger hides the whole object, and the caption goes with it because it is a
        // child of the label.
        arranger.Object.Active = song.Arranger.Length > 0;
        bandName.ShowBandOf(song);
    }

    /// <summary>A name that carries its caption.</summary>
    static Label Credit(string name, float y)
    {
        // The name sits 12 below y and its caption 25 above the name: for y = 46 they stand at 34
        // and 59. The object's name in lower case also completes the caption's text key, as in
        // musicShop_lyricist.
        var credit = Label(name, Type.Body).ToTheRight().Within(Width).At(Left, y - 12);
        credit.Object.AddChild(Label("Caption", Type.Caption, Word($"musicShop_{name.ToLowerInvariant()}")).ToTheRight().At(0, 25));
        return credit;
    }
}
