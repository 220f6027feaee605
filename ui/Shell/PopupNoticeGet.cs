using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI;

/// Tells what was gained or lost.
public sealed class PopupNoticeGet : NoticeBase
{
    protected override Node Page { get; } = new PopupPage { Size = (800, 500), Anchor = Vec2.Half };
}
