// Shapes on the floor. uv is in metres, y forward; shape is kind, radius, a second measure, and fill or age.
in vec2 uv;
flat in vec4 shape;
flat in vec4 tint;

// The kinds are those of GroundShapeKind and Mark.
float r;
float angle;
float pixel;

// Each of these answers how much it covers, and how much of that is its bright line.
vec2 area(int kind, float radius, float second, float fill)
{
    float inside = radius - r;
    float share = r / radius;

    if (kind == Ring)
    {
        inside = min(inside, r - second);
        share = (r - second) / (radius - second);
    }
    else if (kind == Box)
    {
        inside = min(radius - abs(uv.x), second - abs(uv.y));
        share = (uv.y + second) / (2.0 * second);
    }
    else if (kind == Fan && second < Pi - 0.01)
    {
        inside = min(inside, r * sin(clamp(second - abs(angle), -0.5 * Pi, 0.5 * Pi)));
    }

    float covered = ramp(-pixel, pixel, inside);
    float front = line((share - fill) * 3.0, 0.05, pixel) * step(0.01, fill) * step(fill, 0.995) * covered;
    float bright = max(line(inside - 0.04, 0.04, pixel), front);
    float stripes = ramp(0.22, 0.28, abs(fract((uv.x + uv.y) * 0.9 - uTime * 0.35) - 0.5));
    return vec2(max(covered * (0.14 + 0.26 * step(share, fill) + 0.05 * stripes + 0.25 * exp(-max(inside, 0.0) * 3.2)), bright), bright);
}

vec2 teamRing(float radius, float fill)
{
    float tick = line(uv.x, 0.1 - (uv.y - radius) * 0.45, pixel) * line(uv.y - radius - 0.12, 0.1, pixel);
    float bright = max(line(r - radius, 0.028, pixel), tick);
    float health = line(r - radius * 0.82, 0.028, pixel) * mix(0.16, 0.9, ramp(0.03, -0.03, abs(angle) - fill * Pi));
    return vec2(bright + health + 0.22 * ramp(0.35, 1.0, r / radius) * step(r, radius), bright * 0.7);
}

vec2 foeRing(float radius)
{
    float bright = line(r - radius, 0.028, pixel) * step(0.25, fract(angle * 4.0 / Pi + uTime * 0.05));
    return vec2(bright + 0.2 * ramp(0.5, 1.0, r / radius) * step(r, radius), bright * 0.6);
}

vec2 seal(float radius)
{
    float spun = angle + uTime * 0.5;
    float width = 0.012 + radius * 0.008;
    float bright = line(r - radius, width * 1.6, pixel) + line(r - radius * 0.66, width, pixel);
    bright += step(0.78, fract(spun * 12.0 / Pi)) * line(r - radius * 0.83, radius * 0.06, pixel) * 0.7;
    bright += line(cos(mod(angle - uTime * 0.5, Pi / 3.0) - Pi / 6.0) * r - radius * 0.57, width, pixel);
    return vec2(bright + 0.2 * ramp(radius, 0.0, r), bright * 0.8);
}

vec2 wave(float radius, float halfArc)
{
    float fan = halfArc < Pi - 0.01 ? ramp(halfArc, halfArc - 0.2, abs(angle)) : 1.0;
    float front = line(r - radius, 0.035 + radius * 0.008, pixel);
    float wake = ramp(radius * 0.55, radius, r) * step(r, radius) * (0.25 + 0.6 * noise(vec2(angle * 1.5 / Pi, r * 0.02)).r);
    return vec2(front + wake * wake * 1.5, front) * fan;
}

vec2 whirl(float radius)
{
    float share = r / radius;
    float arms = ramp(0.3, 1.0, sin(angle * 3.0 + share * 9.0)) * ramp(1.0, 0.7, share) * ramp(0.05, 0.5, share);
    float rim = line(r - radius, 0.025, pixel);
    return vec2(arms * 0.5 + rim + 0.2 * step(share, 1.0), rim + arms * 0.3);
}

void main()
{
    int kind = int(shape.x + 0.5);
    r = length(uv);
    angle = atan(uv.x, uv.y);
    pixel = fwidth(r) * 0.8 + 0.002;

    if (kind == Blob)
    {
        result = vec4(0.0, 0.0, 0.02, 1.0) * 0.5 * ramp(1.0, 0.15, r / shape.y) * tint.a;
        return;
    }

    if (kind == Pool)
    {
        result = vec4(tint.rgb * ramp(1.0, 0.0, r / shape.y) * tint.a * 0.6, 0.0);
        return;
    }

    if (kind == Scorch)
    {
        float share = r / shape.y + sin(angle * 7.0) * 0.07 + sin(angle * 17.0 + 1.0) * 0.04;
        float cracks = line(sin(angle * 4.0 + sin(r * 5.0) * 0.5) * r, 0.09 * (1.0 - share), pixel) * max(1.0 - share, 0.0);
        vec3 soot = mix(vec3(0.03, 0.02, 0.05), tint.rgb, min(cracks * 2.0, 1.0));
        result = vec4(soot, 1.0) * max(ramp(1.0, 0.5, share) * 0.5, cracks) * tint.a;
        return;
    }

    if (kind == Edge)
    {
        vec2 beyond = abs(uv) - shape.yz;
        float away = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0);
        float glow = away > 0.0 ? exp(-away * 0.9) * ramp(4.0, 2.0, away) : exp(away * 2.4);
        result = vec4(mix(tint.rgb, vec3(1.0), 0.35 * exp(-abs(away) * 9.0)), 1.0) * glow * tint.a;
        return;
    }

    vec2 mark = kind == TeamRing ? teamRing(shape.y, shape.w)
        : kind == FoeRing ? foeRing(shape.y)
        : kind == Seal ? seal(shape.y)
        : kind == Wave ? wave(shape.y, shape.z)
        : kind == Whirl ? whirl(shape.y)
        : area(kind, shape.y, shape.z, shape.w);

    mark = clamp(mark, 0.0, 1.0);
    result = vec4(mix(tint.rgb * 0.9, min(tint.rgb * 1.15 + 0.2, 1.0), mark.y), 1.0) * mark.x * tint.a;
}
