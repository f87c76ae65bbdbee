// The marks of effects. shape is the Mark, how much it covers, its age from 0 to 1, and a number of its own.
in vec2 uv;
flat in vec4 shape;
flat in vec4 tint;

// Each mark answers how much of it there is at a point, and how white-hot that is.
vec2 solid(float inside) { return vec2(ramp(-0.04, 0.04, inside), ramp(0.06, 0.4, inside) * 0.45); }

vec2 star(vec2 a, float r)
{
    float rays = clamp(max(exp(-a.x * 15.0) * (1.0 - a.y), exp(-a.y * 15.0) * (1.0 - a.x)) * 1.5, 0.0, 1.0) + exp(-r * r * 22.0);
    return vec2(rays, rays * 0.75);
}

vec2 spark(float along, float across)
{
    float width = sin(min(along * 1.25, 1.0) * 0.5 * Pi) * ramp(1.0, 0.86, along) + 1e-3;
    return vec2(ramp(width, width * 0.35, across), ramp(width * 0.5, 0.0, across) * 0.8) * along;
}

vec2 slash(float age)
{
    float ends = ramp(0.0, 0.38, uv.x) * ramp(1.0, 0.96, uv.x);
    float grain = noise(vec2(uv.x * 0.3 - age * 0.4, uv.y * 0.5 + shape.w)).r;
    float streaks = grain * 0.5 + uv.y * 0.5 + uv.x * 0.25 - ramp(0.35, 1.0, age) * 0.6;
    return vec2(ramp(0.0, 0.55, uv.y) * ramp(1.0, 0.96, uv.y) * ramp(0.22, 0.5, streaks), ramp(0.78, 0.95, uv.y) * 0.85) * ends;
}

vec2 flame()
{
    float up = uv.y * 0.5 + 0.5;
    float x = uv.x + sin(up * 6.0 - uTime * 11.0 + shape.w * 20.0) * 0.16 * up;
    float inside = 1.9 * sqrt(max(up, 0.0)) * (1.0 - up) - abs(x) - 0.05;
    return vec2(ramp(0.0, 0.1, inside), ramp(0.25, 0.65, inside) * 0.55);
}

vec2 moth(vec2 a)
{
    vec2 p = vec2(a.x / (0.7 + 0.3 * sin(uTime * 16.0 + shape.w * 40.0)), uv.y);
    return solid(max(0.46 - length((p - vec2(0.48, 0.26 + (p.x - 0.48) * 0.5))), 0.3 - length(p - vec2(0.3, -0.38))));
}

vec2 bell(float x)
{
    float width = 0.44 * sqrt(max(0.0, min(1.0, (0.72 - uv.y) * 2.6))) + 0.4 * pow(ramp(0.3, -0.9, uv.y), 2.0);
    float body = min(min(width - x, uv.y + 0.62), 0.72 - uv.y);
    return solid(max(max(body, 0.17 - length(uv + vec2(0.0, 0.74))), 0.05 - abs(length(uv - vec2(0.0, 0.8)) - 0.11)));
}

vec2 lantern(float x)
{
    float glass = min(0.42 + uv.y * 0.26 - x, min(uv.y + 0.62, 0.34 - uv.y));
    float roof = min((0.95 - uv.y) * 1.2 - x, uv.y - 0.42);
    vec2 mark = solid(max(max(glass, roof), min(0.3 - x, 0.09 - abs(uv.y + 0.79))));
    return vec2(mark.x, ramp(0.03, 0.12, min(glass, abs(x - 0.16 - uv.y * 0.1) * 3.0)) * 0.85);
}

// A scalloped cloud that is eaten hollow as it ages; the second value is its shade.
vec2 puff(float r, float age)
{
    float lumps = noise(uv * 0.14 + shape.w * 7.0).r;
    float inside = 0.72 + 0.22 * abs(sin(atan(uv.x, uv.y) * 3.0 + lumps * 2.0)) - r;
    float left = ramp(0.0, 0.25, lumps + 0.45 * r + 0.1 - age * age * 1.1);
    return vec2(ramp(0.0, 0.07, inside) * left, 0.78 + 0.3 * ramp(-0.08, 0.08, 0.5 - length(uv - vec2(-0.2, 0.28)) + lumps * 0.4));
}

vec2 pillar(float x)
{
    float low = 0.5 - uv.y * 0.5;
    float rays = 0.45 + noise(vec2(uv.x * 0.4, -low * 0.1 - uTime * 0.4)).r * 0.8;
    return vec2(ramp(1.0, 0.35, x) * rays, ramp(0.4, 0.0, x) * 0.5) * low * ramp(1.0, 0.94, low);
}

vec2 ribbon(int mark, float across)
{
    float left = 1.0 - uv.x;
    float grain = noise(vec2(uv.x * 0.7 - uTime * 1.6, uv.y * 0.2 + shape.w)).r;

    if (mark == Trail)
        return vec2(ramp(left, left * 0.5, across + (grain - 0.5) * 0.5 * uv.x) * left, ramp(0.45 * left, 0.0, across) * left * left * 0.8);

    float ends = mark == Beam ? ramp(0.0, 0.04, uv.x) * ramp(1.0, 0.8, uv.x) : 1.0;
    return vec2(ramp(1.0, 0.35, across + (grain - 0.5) * 0.4) * ends, ramp(0.45, 0.12, across) * 0.9);
}

void main()
{
    int kind = int(shape.x + 0.5);
    vec2 a = abs(uv);
    float r = length(uv);
    vec3 color = tint.rgb;
    vec2 mark;

    switch (kind)
    {
        case Glow: mark = vec2(exp(-r * r * 4.5) * ramp(1.0, 0.8, r), 0.0); break;
        case Orb: mark = vec2(ramp(1.0, 0.72, r), ramp(0.7, 0.2, r) * 0.9); break;
        case Star: mark = star(a, r); break;
        case Shock: mark = vec2(ramp(0.6 + 0.3 * shape.z, 0.95, r) * ramp(1.0, 0.96, r), ramp(0.9, 0.97, r) * 0.5); break;
        case Spark: mark = spark(uv.x * 0.5 + 0.5, a.y); break;
        case Slash: mark = slash(shape.z); break;
        case Cross: mark = solid(max(min(0.28 - a.x, 0.88 - a.y), min(0.28 - a.y, 0.88 - a.x))); break;
        case Chevron: mark = solid(min(0.26 - abs(uv.y + a.x * 0.9 - 0.4), 0.85 - a.x)); break;
        case Flame: mark = flame(); color.g += mark.y * color.g; break;
        case Drop: mark = solid(max(0.6 - length(uv + vec2(0.0, 0.3)), min((0.95 - uv.y) * 0.54 - a.x, uv.y))); break;
        case Leaf: mark = solid(0.5 * (1.0 - uv.y * uv.y) - abs(uv.x + uv.y * uv.y * 0.2) - 0.04); break;
        case Moth: mark = moth(a); break;
        case Shard: mark = vec2(ramp(0.0, 0.06, 0.55 * (1.0 - a.y) - a.x), step(uv.x, 0.0) * 0.45); break;
        case Bell: mark = bell(a.x); break;
        case Lantern: mark = lantern(a.x); break;
        case Arrow: mark = solid(max(min((1.0 - uv.x) * 2.0 - a.y, uv.x * 4.0 - 2.0), min(0.22 - a.y, 0.6 - uv.x))); break;
        case Pillar: mark = pillar(a.x); break;
        case Trail: case Beam: case Lightning: mark = ribbon(kind, a.y); break;

        case Bubble:
            mark = vec2(ramp(1.0, 0.97, r) * (0.08 + pow(r, 7.0)), pow(r, 20.0)) + 0.5 * ramp(0.2, 0.08, length(uv - vec2(-0.42, 0.5)));
            break;

        default:
            vec2 cloud = puff(r, shape.z);
            mark = vec2(cloud.x, 0.0);
            color *= cloud.y;
            break;
    }

    mark = clamp(mark, 0.0, 1.0);
    result = vec4(mix(color, vec3(1.0), mark.y), shape.y) * mark.x * tint.a;
}
