/*
 * Fills a dialog with a scrolling list of a deck's bond effects. DeckBondsInfo shows the dialog
 * and calls Init on its list, which starts loadData; that takes the effects from
 * DeckBondsInfo.EffectsOf and makes a BondsInfoCell for each, spread over several frames. Each
 * cell then looks up its bond in the master data for the story and the faces.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>All bonds of a deck, with how far each has grown.</summary>
public sealed class DeckBondsDialog : ConfirmCommonDialog, ITemplate
{
    public required DeckBondsScrollViewController List { get; init; }

    public static new SceneObject Template()
    {
        // This height holds just three cells with the gaps between them: 3 * 126 + 2 * 9 = 396.
        var list = DeckBondsScrollViewController.Template(height: 396);
        return Window(new DeckBondsDialog { List = list }, DialogSize.L, "deck_bonds", list);
    }
}

/// <summary>A scrolling list with a cell for each bond effect of a deck.</summary>
public sealed class DeckBondsScrollViewController : Component
{
    const int CellsPerFrame = 4;

    Routine? loading;

    public required Grid Grid { get; init; }

    public required ScrollView View { get; init; }

    public static DeckBondsScrollViewController Template(float height)
    {
        // Puts the first cell's middle where its top meets the top of the area: for a height of
        // 396 that is (396 - 126) / 2 = 135, and 135 + 63 is 198, half the height.
        var grid = Group("Cells").At(0, (height - BondsInfoCell.Height) / 2)
            .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = BondsInfoCell.Height + 9 });
        var view = ScrollArea("BondsList", BondsInfoCell.Width, height, grid);
        return view.Object.Parent!.Put(new DeckBondsScrollViewController { Grid = grid, View = view });
    }

    public void Init(UserDeck? userDeck)
    {
        // A fill that is still running would go on adding its cells among those of the new deck.
        loading?.Stop();
        loading = StartRoutine(loadData(userDeck));
    }

    IEnumerator loadData(UserDeck? userDeck)
    {
        // Runs even for a null deck, for which EffectsOf gives an empty list, so the cells of the
        // deck before go away.
        WidgetUtil.DeleteGridCells(Grid);
        View.ResetPosition();
        foreach (var (i, effect) in DeckBondsInfo.EffectsOf(userDeck).Index())
        {
            WidgetUtil.InstantiateTemplate(BondsInfoCell.Template, Grid, $"cell{i}").Get<BondsInfoCell>()!.Setup(effect);
            Grid.Reposition();
            // The pause comes after cells 0, 4, 8 and so on, so the first one appears alone and up
            // to four follow in each step. Ten effects come as 1, 4, 4 and 1.
            if (i % CellsPerFrame == 0)
                yield return null;
        }
        View.ShowBar();
    }
}

/// <summary>One bond effect: its name and level, how it grows, the story behind it, and the faces of its characters.</summary>
public sealed class BondsInfoCell : Component, ITemplate
{
    public const float Width = 800, Height = 126;

    public required Label NameLabel { get; init; }

    public required Label LevelLabel { get; init; }

    public required Sprite[] CharaSprites { get; init; }

    public required Label DescriptionLabel { get; init; }

    public required Label CommentLabel { get; init; }

    public static SceneObject Template()
    {
        const float Left = 22 - Width / 2;
        // Faces are placed from the right edge inwards: the first at 400 - 42 = 358, the next at
        // 304, each 54 further left, which leaves 2 between pictures 52 wide.
        var cell = new BondsInfoCell
        {
            NameLabel = Label("Name", Type.Strong.Sized(23)).ToTheRight().Within(400).At(Left + 78, 34),
            LevelLabel = Label("Level", Type.Strong.Sized(17).In(Palette.Paper)).At(Left + 47, 34),
            CharaSprites = [.. Enumerable.Range(0, GameDefine.DeckMemberMaxCount).Select(i =>
                Picture($"Face{i}", "", 52, 52).At(Width / 2 - 42 - 54 * i, 30))],
            DescriptionLabel = Label("Description", Type.Strong.Sized(18).In(Palette.Pink)).ToTheRight().Within(Width - 44).At(Left, -10),
            CommentLabel = Label("Comment", Type.Caption).ToTheRight().Within(Width - 44).At(Left, -38),
        };
        return Group("BondsInfoCell",
        [
            Picture("Tray", "tray", Width, Height),
            Picture("LevelPlate", "pill", 66, 28).Tinted(Palette.Grape).At(Left + 33, 34),
            Label("LevelWord", Type.Strong.Sized(17).In(Palette.Paper), Word("word_lv").Trim()).At(Left + 24, 34),
            cell.LevelLabel,
            cell.NameLabel,
            cell.DescriptionLabel,
            cell.CommentLabel,
            .. cell.CharaSprites.Select(face => face.Object),
        ]).Add(cell);
    }

    public void Setup(MasterBondsEffect bondsEffect)
    {
        var bond = MasterDataManager.Instance.GetMasterBonds(bondsEffect.bondsId);
        (NameLabel.Text, LevelLabel.Text) = (bondsEffect.bondsEffectName ?? "", $"{bondsEffect.level}");
        (DescriptionLabel.Text, CommentLabel.Text) = (bondsEffect.description ?? "", bond?.description ?? "");
        // All faces are hidden first, since the loop below touches only those that get a
        // character.
        foreach (var face in CharaSprites)
            face.Object.Active = false;
        // Zip ends with the shorter side: three characters show three faces, characters beyond the
        // last face are left out, and a bond that isn't found shows none.
        foreach (var (face, character) in CharaSprites.Zip(bond?.characters ?? []))
            (face.Image, face.Object.Active) = (Art.Image(SituationUtility.GetCharacterIconSpriteName(character)), true);
    }
}
