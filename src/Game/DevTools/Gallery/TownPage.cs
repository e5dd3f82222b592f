/*
 * Fills a gallery page from a coroutine that starts with the page. Fill first puts the things on
 * Shelf one by one, then builds a base character and stores it in the shared model cache, and
 * after that copies it for each person and dresses the copy in that person's textures. Each copy
 * gets a Walker, which moves it on its own from then on; the twin made last gets none and stands
 * still. The three buttons act on whatever is there at the click, so they can be pressed while the
 * page is still filling.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Ten people who walk round two squares in all four directions, made as the map makes them, and the town's things.</summary>
static class TownPage
{
    /// <summary>
    /// The order counts: the first five go round the left square and the rest round the right one,
    /// and the first also gets the twin.
    /// </summary>
    static readonly uint[] People = [1, 7, 12, 16, 25, 3, 9, 15, 21, 26];

    public static SceneObject Template()
    {
        var page = new Town { Ground = Group("Ground").At(0, -20).Sized(0.58f), Shelf = Group("Shelf").At(0, -345).Sized(0.5f) };
        return Group("Town",
            Button("Release", Look.Quiet, "Release a twin", 236, SmallButtonHeight).Calls(page.ReleaseTwin).At(-260, 328),
            Button("Use", Look.Quiet, "Use the things", 236, SmallButtonHeight).Calls(page.SwitchThings).At(0, 328),
            Button("Level", Look.Quiet, "Next level", 236, SmallButtonHeight).Calls(page.NextLevel).At(260, 328),
            page.Ground,
            page.Shelf)
        .Add(page);
    }

    sealed class Town : Component
    {
        const string BaseModel = "GalleryBaseModel";
        const int Things = 12, Levels = 3;

        VaskSkeletalModelCharacter? twin;
        int level = 1;

        public required SceneObject Ground { get; init; }

        public required SceneObject Shelf { get; init; }

        /// <summary>The first walker is the same member and must go on showing.</summary>
        public void ReleaseTwin()
        {
            // The twin is null until the last steps of Fill, so an early press has to end here.
            if (!twin.Exists())
                return;
            twin.Unload();
            twin.Object.Destroy();
        }

        public void SwitchThings()
        {
            // A thing that plays anything but Idle, or nothing, goes to Idle, so things that are
            // out of step don't all come into step with one press.
            foreach (var thing in Shelf.GetAllBelow<VaskSkeletalModel>())
                thing.ChangeAnimation(thing.GetCurrentAnimation(0)?.Name == "Idle" ? "Play" : "Idle", loop: true);
        }

        public void NextLevel()
        {
            // Runs 1, 2, 3 and back to 1, since 3 % 3 + 1 is 1. The first level has no numbered
            // skin but goes by "default".
            level = level % Levels + 1;
            foreach (var thing in Shelf.GetAllBelow<VaskSkeletalModel>())
                thing.ChangeSkin(level == 1 ? "default" : $"level{level}");
        }

        protected override void OnStart() => StartRoutine(Fill());

        /// <summary>One after another, each read beside the main thread.</summary>
        IEnumerator Fill()
        {
            for (var i = 0; i < Things; i++)
            {
                var name = $"AreaItem{i + 1:D5}";
                var loader = VaskSkeletalUtil.Instance.GetLoaderWithLoadStreage(VaskSkeletalSimpleBuilder.BundleOfThing(name));
                // The atlas alone is read in the background; the skeleton is loaded in the
                // coroutine once the atlas is there. Without a loader both are null.
                var atlas = Background.Run(() => loader?.LoadResource<SkeletonAtlas>($"{name}_atlas"));
                yield return Wait.Until(() => atlas.IsCompleted);
                var skeleton = loader?.LoadResource<SkeletonDataAsset>($"{name}_skeleton");
                var thing = VaskSkeletalSimpleBuilder.Thing(name, skeleton, atlas.Result);
                // Centres the row on the shelf: thing 0 stands at -5.5 * 212 = -1166 and thing 11
                // at 1166, before the shelf's own scale.
                Shelf.AddChild(thing.At((i - (Things - 1) / 2f) * 212, 0).Object.SetLayerBelow(RenderLayer.UI));
            }
            var first = new CharacterCacheData();
            yield return Load(first, "00000");
            var model = VaskSkeletalModelCharacter.Template();
            model.BuildFromCharacterCacheData(first, VaskSkeletalModel.SCALE_RATIO, isCacheJson: true);
            // Has to come before the first call of Person, which takes the base out of the cache
            // by this name and doesn't expect null.
            VaskSkeletalUtil.Instance.AddCacheModel(BaseModel, model, duplicateModel: false);
            foreach (var (i, id) in People.Index())
            {
                var assets = new CharacterCacheData();
                yield return Load(assets, $"{id:D5}");
                // Spreads the five of a square along its sides, the right square a little ahead:
                // person 7 starts at 2 * 0.8 + 0.3 = 1.9. The highest start is 3.5, within the 0
                // to 4 that Walker needs.
                Person(id, assets).Object
                    .Add(new Walker { Centre = new Vector2(i < 5 ? -490 : 490, 0), Progress = i % 5 * 0.8f + i / 5 * 0.3f });
            }
            // The twin gets cache data of its own, loaded again for the same id, instead of that
            // of the first walker.
            var same = new CharacterCacheData();
            yield return Load(same, $"{People[0]:D5}");
            twin = Person(People[0], same).At(0, 200);
            twin.ChangeAnimation("Wave", loop: true);
        }

        VaskSkeletalModelCharacter Person(uint id, CharacterCacheData assets)
        {
            var model = VaskSkeletalUtil.Instance.GetCacheModel(BaseModel)!.Copy().Get<VaskSkeletalModelCharacter>()!;
            (model.Object.Name, model.Object.Active) = ($"Person{id}", true);
            Ground.AddChild(model.Object.SetLayerBelow(RenderLayer.UI));
            model.BuildTextureCharacterCacheData(assets, VaskSkeletalModel.SCALE_RATIO);
            return model;
        }

        /// <summary>
        /// Fills the given object in place. The caller must yield this routine to its end before it
        /// builds from the assets, as the resources are read in the background.
        /// </summary>
        static IEnumerator Load(CharacterCacheData assets, string id)
        {
            assets.Init(id);
            assets.LoadBundle();
            var reading = Background.Run(assets.LoadResource);
            yield return Wait.Until(() => reading.IsCompleted);
        }
    }

    /// <summary>Goes round a square of the ground as fast as the walk says, and is in front of all who are farther up.</summary>
    sealed class Walker : Component
    {
        /// <summary>Down to the left, down to the right, up to the right, up to the left.</summary>
        static readonly Vector2[] Corners = [new(0, 190), new(-380, 0), new(0, -190), new(380, 0), new(0, 190)];

        public required Vector2 Centre { get; init; }

        /// <summary>Sides of the square that lie behind.</summary>
        public required float Progress { get; set; }

        protected override void OnUpdate()
        {
            // The whole part of Progress picks the side and the rest is the way along it: 2.4 is
            // 0.4 of the way from (0, -190) to (380, 0), at (152, -114) from the centre.
            var (model, side) = (Get<VaskSkeletalModel>()!, (int)Progress);
            var walk = model.FindAnimation(side < 2 ? "Walk" : "Backwalk")!;
            // Changes the animation just when the walker turns from going down to going up or
            // back, so that the loop isn't set anew at each step.
            if (model.GetCurrentAnimation(0) != walk)
                model.ChangeAnimation(walk.Name, loop: true);
            // Sides 0 and 2 use their animations as they are, to the left and to the right; sides
            // 1 and 3 go the other way and need the mirror image.
            model.FlipX = side % 2 == 1;

            var place = Centre + Between.At(Corners[side], Corners[side + 1], Progress - side);
            (Object.X, Object.Y, model.SortingOrder) = (place.X, place.Y, 1000 - (int)place.Y);
            // Ground covered in one round of the animation, over its length in seconds. This keeps
            // the feet from sliding when the scale or the animation changes.
            var speed = (walk.Travel * Object.Scale).Length() / walk.Duration;
            // Dividing by the length of a side turns the distance into sides; one length does for
            // all four, as they are equal. The remainder keeps side + 1 within Corners, whose
            // fifth entry repeats the first: 4.1 becomes 0.1.
            Progress = (Progress + speed * Time.Delta / Vector2.Distance(Corners[0], Corners[1])) % 4;
        }
    }
}
