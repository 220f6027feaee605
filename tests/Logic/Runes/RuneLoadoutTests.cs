/*
 * Checks the rules for putting owned runes into the slots of a page. The constructor builds an
 * account with a small stock of runes and equips one, and the tests then equip, remove or rank
 * runes through RuneLoadout. What RuneLoadout.RuneIn reports can differ from the entry stored in
 * ClientData, because a stored rune may no longer be owned.
 */
namespace Morvellan.Tests;

public sealed class RuneLoadoutTests
{
    /// <summary>
    /// Fused is an Attack rune with an added option, so it belongs to the same group as Attack.
    /// </summary>
    const string Attack = "Rune_Attack",
        Fused = "Rune_Attack|Rune_Draw",
        Shield = "Rune_Shield";

    readonly TestAccount account;

    /// <summary>Slot 0 takes rank 4 and holds Attack at rank 2; slot 1 takes rank 2.</summary>
    public RuneLoadoutTests()
    {
        account = new(
            new(270, 480),
            server =>
            {
                server.Set("RuneSlots/1/level", 2);
                foreach (
                    var (id, rank) in ((string, int)[])
                        [(Attack, 2), (Attack, 3), (Attack, 1), (Fused, 2), (Shield, 2)]
                )
                    server.Runes.Add(RuneDef.GetKey(id), rank);
            }
        );
        // Has to follow the stocking above, since only an owned rune can be equipped.
        RuneLoadout.Equip(0, Attack, 2);
    }

    /// <summary>
    /// Attack 1 fits beside Attack 2 because the ranks differ, while Attack 2 or Fused 2 in slot 1
    /// empties slot 0, being of the same group and rank. In the occupied slot 0, Fused 2 may
    /// replace Attack 2 but Shield 2 may not. Attack 3 is above the rank of slot 1, and no Shield
    /// of rank 1 is owned.
    /// </summary>
    [Theory]
    [InlineData(1, Shield, 2, true, Attack, Shield)]
    [InlineData(1, Attack, 1, true, Attack, Attack)]
    [InlineData(1, Attack, 2, true, null, Attack)]
    [InlineData(1, Fused, 2, true, null, Fused)]
    [InlineData(0, Fused, 2, true, Fused, null)]
    [InlineData(0, Attack, 2, false, Attack, null)]
    [InlineData(0, Shield, 2, false, Attack, null)]
    [InlineData(1, Attack, 3, false, Attack, null)]
    [InlineData(1, Shield, 1, false, Attack, null)]
    [InlineData(2, Attack, 2, false, Attack, null)]
    public void A_page_holds_one_owned_rune_of_each_group_and_rank_and_a_refusal_changes_nothing(
        int slot,
        string id,
        int rank,
        bool isOffered,
        string? first,
        string? second
    )
    {
        Assert.Equal(isOffered, RuneLoadout.IsRuneEquipable(slot, id, rank));

        // Called for refused runes too, so that Equip has to apply the rule itself and leave both
        // slots as they were.
        RuneLoadout.Equip(slot, id, rank);

        Assert.Equal((first, second), (RuneLoadout.RuneIn(0).Id, RuneLoadout.RuneIn(1).Id));
    }

    [Fact]
    public void A_lost_rune_leaves_its_slot_free_and_an_edit_elsewhere_does_not_touch_its_entry()
    {
        account.Edit(server => server.Runes.Remove(RuneDef.GetKey(Attack), 2));
        RuneLoadout.Equip(1, Shield, 2);

        // The slot reads as empty although the next line still finds the old entry: ownership is
        // checked when reading, and the edit of slot 1 did not clean up slot 0.
        Assert.Equal((null, -1), RuneLoadout.RuneIn(0));
        Assert.Equal((RuneDef.GetKey(Attack), 2), ClientData.GetEquippedRune(0));
        Assert.True(RuneLoadout.IsRuneEquipable(0, Attack, 3));
    }

    [Fact]
    public void Groups_are_ordered_by_their_best_copies_and_an_added_option_counts_as_a_rank()
    {
        account.Edit(server =>
        {
            foreach (
                var (id, rank) in ((string, int)[])
                    [
                        ("Rune_HP", 4),
                        ("Rune_Light|Rune_HP|Rune_None", 3),
                        ("Rune_Draw", 3),
                        ("Rune_Draw", 3),
                    ]
            )
                server.Runes.Add(RuneDef.GetKey(id), rank);
        });

        // Light's one copy of rank 3 has an added option and so beats Draw's two plain copies of
        // rank 3, but not HP's rank 4. Draw and Attack both have a best copy of rank 3, and Draw's
        // second 3 decides against Attack's 2.
        var best = Rune.infos.OrderDescending(Comparer<SRune>.Create(RuneLoadout.ByRankProfile()));

        Assert.Equal(
            ["Rune_HP", "Rune_Light", "Rune_Draw", Attack, Shield],
            best.Take(5).Select(rune => rune.name)
        );
    }
}
